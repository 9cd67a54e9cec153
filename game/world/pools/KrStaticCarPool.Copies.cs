using Kr.TrafficSystem;

namespace Kr.Pooling;

// Parked cars that somebody runs into: a copy that can be pushed takes their place.
public sealed partial class KrStaticCarPool
{
    /// <summary>The box in which a machine is noticed is so much larger than the car.</summary>
    private const float TRIGGER_SCALE = 1.1f;

    /// <summary>Metres: as far as the longest train reaches.</summary>
    private const float TRIGGER_DISTANCE = 35;

    private static SceneObject? parent;

    /// <summary>By the numbers of the places.</summary>
    private readonly Dictionary<int, BoxCollider> triggerContainer = [];

    private readonly List<KrDynamicNPCCar> dynamicCars = [];

    /// <summary>Carries the triggers of all parked cars.</summary>
    public static SceneObject Parent => parent ? parent : parent = new SceneObject("NPC_Trigger_Parent", KrPoolManager.Instance.Object);

    /// <summary>Cars that drive see it, and stop.</summary>
    public SceneObject GetDynamicCar(int index, KrPoint pose)
    {
        SceneObject car = spawnPoints[index].carData!.GetDynamicCar(pose, spawnPoints[index].vehicleColor);
        car.Layer = (int)KrLayer.NPC_Systems;
        return car;
    }

    /// <summary>Takes away a car that somebody has pushed, for whatever needs its place.</summary>
    public void Retire(SceneObject car)
    {
        int index = dynamicCars.FindIndex(copy => copy.Car == car);
        if (index < 0) return;
        dynamicCars[index].Retire(this);
        dynamicCars.RemoveAtBySwap(index);
    }

    /// <summary>While there is a copy, the parked car is not shown, and stops nobody.</summary>
    public void MarkAsDynamicCopy(int index, bool value)
    {
        spawnPoints[index].hasDynamicCopy = value;
        if (value) KrPoolManager.Instance.ColliderPool.Remove(SiteOf(index));
        else spawnPoints[index].hasCollider = false;
    }

    public void RegisterDynamicCar(KrDynamicNPCCar copy) => dynamicCars.AddIfNotContained(copy);

    public void RemoveByCarID(int index) => RemoveTrigger(index);

    /// <summary>Makes the box that notices who comes too near to a parked car.</summary>
    public static BoxCollider GetNewCollider(int index, KrPoint pose, Vector3 position, Vector3 center, Vector3 size, Quaternion rotation)
    {
        var trigger = new SceneObject(Guid.NewGuid().ToString(), Parent) { Layer = (int)KrLayer.ParkedCarTrigger };
        trigger.Transform.SetPose(position, rotation);
        trigger.Add<KrNPCMachineTrigger>(made =>
        {
            made.index = index;
            made.point = pose;
        });
        return trigger.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = new(size.X * TRIGGER_SCALE, size.Y, size.Z * TRIGGER_SCALE);
            box.Center = center;
        });
    }

    /// <summary>Only cars near the player's machine look out for it: each that does costs time in every physics step.</summary>
    private void UpdateTrigger(int index, Vector3 machine)
    {
        PointToType point = spawnPoints[index];
        bool isNear = !point.hasDynamicCopy && KrUtil.InRadius(machine, point.point.position, TRIGGER_DISTANCE);
        if (isNear == triggerContainer.ContainsKey(index)) return;
        if (!isNear)
        {
            RemoveTrigger(index);
            return;
        }
        KrStaticCarData model = point.carData!;
        triggerContainer[index] = GetNewCollider(index, point.point, point.point.position, model.colliderOffset, model.colliderSize,
            point.point.rotation);
    }

    private void RemoveTrigger(int index)
    {
        if (triggerContainer.Remove(index, out BoxCollider? trigger) && trigger) trigger.Object.Destroy();
    }

    /// <summary>Copies that nobody sees any more make way for the parked cars.</summary>
    private void UpdateCopies(KrCameraFrustum frustum)
    {
        for (int i = dynamicCars.Count - 1; i >= 0; i--)
            if (dynamicCars[i].Update(this, frustum)) dynamicCars.RemoveAtBySwap(i);
    }

    private void RetireCopies()
    {
        foreach (KrDynamicNPCCar copy in dynamicCars) copy.Retire(this);
        dynamicCars.Clear();
    }
}

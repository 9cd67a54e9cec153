using Kr.Localization;
using Kr.TrafficSystem;

namespace Kr.Pooling;

/// <summary>Shows the parked cars that the player can see now, each in a colour of its own.</summary>
public sealed partial class KrStaticCarPool
{
    public static readonly Color[] CarColors =
    [
        Rgb(201, 201, 201), Rgb(140, 140, 140), Rgb(90, 90, 90), Rgb(50, 50, 50), Rgb(5, 5, 5), Rgb(25, 50, 130), Rgb(0, 3, 74),
        Rgb(15, 18, 33), Rgb(74, 109, 141), Rgb(153, 155, 154), Rgb(48, 56, 58), Rgb(181, 186, 180), Rgb(0, 40, 29), Rgb(143, 6, 0),
        Rgb(176, 7, 0), Rgb(16, 16, 32), Rgb(49, 43, 55), Rgb(33, 42, 41), Rgb(30, 48, 98), Rgb(128, 0, 7), Rgb(34, 33, 31),
        Rgb(231, 230, 225),
    ];

    /// <summary>Frames for which a hidden car keeps its colour.</summary>
    private const int ColorKept = 900;

    /// <summary>Metres round a car's middle in which all of it lies.</summary>
    private const float CarRadius = 5;

    /// <summary>
    /// Cars that are looked at in a frame whether something hides them: enough that one round the corner is there in time.
    /// </summary>
    private const int OcclusionChecks = 8;

    /// <summary>Metres. What is further from the target is not shown.</summary>
    public float forwardRange = 223;

    /// <summary>Places whose distance is measured in a frame.</summary>
    public int nodesPerFrame = 65;

    private static readonly Vector3 groundOffset = new(0, 2.6f, 0);
    private static readonly FastRandom rnd = new();
    private static readonly KrRaycast krRaycast = new();

    private readonly Transform? target;
    private readonly Dictionary<KrStaticCarType, KrStaticCarData> staticCarDataSorted = [];
    private readonly PointToType[] spawnPoints;
    private readonly List<int> inRadiusIndices = [], inFrustrumIndices = [];
    private int currentIndex, occlusionCheckIndex;

    /// <summary>The camera has still to come back from the map: nobody would see the cars from up there.</summary>
    private bool awaitsView;

    /// <summary>The box in which a machine is noticed is so much larger than the car.</summary>
    private const float TriggerScale = 1.1f;

    /// <summary>Metres: as far as the longest train reaches.</summary>
    private const float TriggerDistance = 35;

    private static SceneObject? parent;

    /// <summary>By the numbers of the places.</summary>
    private readonly Dictionary<int, BoxCollider> triggerContainer = [];

    private readonly List<KrDynamicNPCCar> dynamicCars = [];

    /// <summary>Of several models for one kind the first counts. A place whose kind has none stays empty.</summary>
    public KrStaticCarPool(Transform? target, KrStaticCarData[] models, PointToType[] spawnPoints)
    {
        this.target = target;
        foreach (KrStaticCarData model in models)
            if (model.type != KrStaticCarType.Undefined) staticCarDataSorted.TryAdd(model.type, model);
        this.spawnPoints = [.. spawnPoints.Where(point => staticCarDataSorted.ContainsKey(point.type))];
        foreach (PointToType point in this.spawnPoints) point.carData = staticCarDataSorted[point.type];
    }

    [Unused] public PointToType[] SpawnPoints => spawnPoints;

    /// <summary>To be called in each frame.</summary>
    public void UpdateStaticCars()
    {
        if (!KrAdministration.GameStarted || target is null || spawnPoints.Length == 0) return;
        if (awaitsView)
        {
            awaitsView = false;
            return;
        }
        ScanRange(target.Position);
        KrCameraFrustum frustum = KrCameraManager.Instance.CameraFrustum;
        foreach (int index in inRadiusIndices)
        {
            CheckView(index, frustum);
            UpdateTrigger(index, target.Position);
        }
        for (int i = 0; i < OcclusionChecks && inFrustrumIndices.Count > 0; i++)
        {
            occlusionCheckIndex = (occlusionCheckIndex + 1) % inFrustrumIndices.Count;
            CheckOcclusion(spawnPoints[inFrustrumIndices[occlusionCheckIndex]]);
        }
        UpdateCopies(frustum);
    }

    /// <summary>Hides all cars while the map is open, and leaves each in its place and colour.</summary>
    public void SetShown(bool isShown)
    {
        awaitsView = isShown;
        foreach (int index in inRadiusIndices)
            foreach (MeshRenderer part in spawnPoints[index].renderers ?? []) part.Enabled = isShown;
        foreach (KrDynamicNPCCar copy in dynamicCars) copy.SetShown(isShown);
    }

    /// <summary>No car is left. Those that were pushed away stand in their places when the cars come back.</summary>
    public void ClearPool()
    {
        for (int i = 0; i < spawnPoints.Length; i++)
        {
            if (spawnPoints[i].lastIsVisible || spawnPoints[i].hasCollider) RemoveCar(i, forceColliderRemoval: true);
            spawnPoints[i].Reset();
        }
        inRadiusIndices.Clear();
        inFrustrumIndices.Clear();
        RetireCopies();
    }

    private static Color Rgb(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f);

    private static string SiteOf(int index) => $"StaticVehicle_{index}";

    private void ScanRange(Vector3 center)
    {
        int end = Math.Min(currentIndex + nodesPerFrame, spawnPoints.Length);
        for (; currentIndex < end; currentIndex++)
        {
            PointToType point = spawnPoints[currentIndex];
            point.inRadius = KrUtil.InRadius(center, point.point.position, forwardRange);
            if (point.inRadius == point.lastInRadius) continue;
            point.lastInRadius = point.inRadius;
            if (point.inRadius) Enter(currentIndex);
            else Leave(currentIndex);
        }
        if (currentIndex == spawnPoints.Length) currentIndex = 0;
    }

    private void Enter(int index)
    {
        inRadiusIndices.Add(index);
        spawnPoints[index].occlusionLifeTime = PointToType.Patience;
    }

    private void Leave(int index)
    {
        PointToType point = spawnPoints[index];
        inRadiusIndices.RemoveBySwap(index);
        inFrustrumIndices.RemoveBySwap(index);
        point.lastInFrustrum = false;
        RemoveTrigger(index);
        if (point.lastIsVisible) RemoveCar(index, forceColliderRemoval: false);
    }

    private void CheckView(int index, KrCameraFrustum frustum)
    {
        PointToType point = spawnPoints[index];
        point.inFrustrum = frustum.IsSphereInFrustum(point.point.position, forwardRange, CarRadius);
        if (point.inFrustrum != point.lastInFrustrum)
        {
            point.lastInFrustrum = point.inFrustrum;
            if (point.inFrustrum) inFrustrumIndices.Add(index);
            else inFrustrumIndices.RemoveBySwap(index);
        }
        if (point.IsVisible == point.lastIsVisible) return;
        if (point.IsVisible) AddCar(index);
        else RemoveCar(index, forceColliderRemoval: false);
    }

    /// <summary>Looks in turn at the car's middle and at both of its ends. One free view is enough.</summary>
    private static void CheckOcclusion(PointToType point)
    {
        Vector3 middle = point.point.position + groundOffset;
        bool isFree;
        if (point.centerCheck) isFree = Sees(middle);
        else
        {
            Vector3 aside = Vector3.Transform(Vector3.UnitZ,
                Turn.Euler(0, (float)rnd.NextDouble() * 180, 0)) * (point.carData!.colliderSize.Length() / 2);
            isFree = Sees(middle + aside) || Sees(middle - aside);
        }
        point.centerCheck = !point.centerCheck;
        if (isFree) point.occlusionLifeTime = PointToType.Patience;
        else if (point.occlusionLifeTime > 0) point.occlusionLifeTime--;
    }

    private static bool Sees(Vector3 place)
    {
        Vector3 way = place - KrCameraManager.CameraPositionBuffered;
        krRaycast.Reset();
        return !krRaycast.Fire(KrCameraManager.CameraPositionBuffered, way, way.Length(), KrLayerManager.Mask(KrLayer.Default),
            TriggerQuery.Ignore);
    }

    private void AddCar(int index)
    {
        PointToType point = spawnPoints[index];
        KrStaticCarData model = point.carData!;
        point.lastIsVisible = true;
        bool isForgotten = point.lastVisibleFrameTime < 1 || Clock.Frame - point.lastVisibleFrameTime > ColorKept;
        if (model.hasColoredMesh && isForgotten) point.vehicleColor = CarColors[Random.Shared.Next(CarColors.Length)];
        point.renderers = model.AddRenderers(point.point, point.vehicleColor);
        if (point.hasCollider) return;
        point.hasCollider = true;
        KrPoolManager.Instance.Add(new KrDynamicCollider(point.point, model.colliderOffset, model.colliderSize)
        {
            constructionSiteID = SiteOf(index),
            damage = KrText.trafficDamageCar,
        }, activateInstant: false);
    }

    private void RemoveCar(int index, bool forceColliderRemoval)
    {
        PointToType point = spawnPoints[index];
        point.lastIsVisible = false;
        KrStaticCarData.RemoveRenderers(point.renderers);
        point.renderers = null;
        point.lastVisibleFrameTime = Clock.Frame;
        if (forceColliderRemoval || KrAdministration.IsConsole) RemoveCollider(index);
    }

    private void RemoveCollider(int index)
    {
        spawnPoints[index].hasCollider = false;
        KrPoolManager.Instance.ColliderPool.Remove(SiteOf(index));
        RemoveTrigger(index);
    }

    // Parked cars that somebody runs into: a copy that can be pushed takes their place.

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
            box.Size = new(size.X * TriggerScale, size.Y, size.Z * TriggerScale);
            box.Center = center;
        });
    }

    /// <summary>Only cars near the player's machine look out for it: each that does costs time in every physics step.</summary>
    private void UpdateTrigger(int index, Vector3 machine)
    {
        PointToType point = spawnPoints[index];
        bool isNear = !point.hasDynamicCopy && KrUtil.InRadius(machine, point.point.position, TriggerDistance);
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

using Kr.TrafficSystem;

namespace Kr.Pooling;

/// <summary>Stands round a parked car: the first who comes too near turns it into one that can be pushed.</summary>
public sealed class KrNPCMachineTrigger : KrBehaviour, ITriggerEnter
{
    /// <summary>Number of the parked car's place.</summary>
    public int index;

    public KrPoint point;

    private SceneObject? car;

    public bool Spawned { get; private set; }

    public void OnTriggerEnter(Collider other)
    {
        if (Spawned || !other.Body) return;
        Spawned = true;
        KrStaticCarPool pool = KrPoolManager.Instance.StaticCarPool;
        car = pool.GetDynamicCar(index, point);
        pool.MarkAsDynamicCopy(index, true);
        BoxCollider own = Get<BoxCollider>()!;
        car.Add<BoxCollider>(box =>
        {
            box.Size = own.Size;
            box.Center = own.Center;
        });
        pool.RegisterDynamicCar(new KrDynamicNPCCar(index, car));
    }
}

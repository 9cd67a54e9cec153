using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.TrafficSystem;

namespace Kr.Pooling.DynamicObject;

/// <summary>A loose thing. The first machine that runs into it sends it flying; soon afterwards it is gone.</summary>
public sealed class KrDynamicObjectScript : Component, ITriggerEnter
{
    public const float DESPAWN_TIME_OUT = 20;

    /// <summary>Square of the speed below which a machine only pushes the thing out of the world.</summary>
    private const double SqrSlow = 0.1;

    /// <summary>Share of its speed that the machine loses.</summary>
    private const float LostSpeed = 0.2f;

    /// <summary>Of the body that a blow gives it, in tonnes: far too heavy, or a lorry would shoot it into the sky.</summary>
    public float mass = 0.5f;

    public int objectId;

    /// <summary>It may carry a lamp, which goes out when it falls.</summary>
    public bool isPost;

    /// <summary>Told to whoever pays for it.</summary>
    public KrText damage = KrText.trafficDamage;

    /// <summary>Seconds until a thing that was hit leaves.</summary>
    public float despawnTimer;

    private MeshRenderer[] renders = [];
    private BoxCollider? boxCollider;
    private Body? rBody;
    private bool componentCached;

    public event Action<KrDynamicObjectScript>? objectCollided;

    /// <summary>Where it was put.</summary>
    public Vector3 Place { get; private set; }

    /// <summary>It notices who runs into it.</summary>
    internal bool IsAwake
    {
        get => Enabled;
        set
        {
            if (Enabled == value) return;
            Enabled = value;
            if (boxCollider) boxCollider.Enabled = value;
        }
    }

    public void CacheComponents()
    {
        renders = [.. Object.GetAllInChildren<MeshRenderer>(includeInactive: true)];
        boxCollider = Get<BoxCollider>();
        componentCached = true;
    }

    public void Spawn(KrDynamicObjectNodeData.ObjectData data)
    {
        if (!componentCached) CacheComponents();
        objectId = data.objectId;
        Place = data.position;
        Transform.SetPose(data.position, data.rotation);
        Transform.LocalScale = data.scale;
        if (boxCollider) boxCollider.IsTrigger = true;
        Object.SetActive(true);
    }

    public void Hide(bool value)
    {
        foreach (MeshRenderer part in renders) part.Enabled = !value;
    }

    public void CleanUp()
    {
        if (rBody) rBody.Destroy();
        rBody = null;
    }

    public void OnTriggerEnter(Collider other)
    {
        if (rBody || !other.Body) return;
        KrMachine? owner = other.GetInParents<KrMachine>();
        if (!owner || !owner.machineController || !owner.machineController.cachedRigidbody) return;
        Body machine = owner.machineController.cachedRigidbody;
        Vector3 speed = machine.Velocity;
        if (speed.LengthSquared() < SqrSlow) despawnTimer = -1;
        else
        {
            // Told before it flies: at the machine's own speed, hardly a blow is left to be felt.
            if (boxCollider) KrTrafficFines.OnDamage(owner, speed.Length() * 3.6f, boxCollider, Transform.Position, speed.Length());
            KnockAway(machine, speed);
        }
        objectCollided?.Invoke(this);
    }

    private void KnockAway(Body machine, Vector3 speed)
    {
        if (boxCollider) boxCollider.IsTrigger = false;
        rBody = Object.Add<Body>(body =>
        {
            body.Mass = mass;
            body.Interpolate = true;
        });
        rBody.Position = Transform.Position + speed * Clock.Delta * 1.5f;
        machine.AddForce(-LostSpeed * speed, ForceMode.VelocityChange);
        rBody.AddForce((speed + new Vector3(0, 0.5f, 0)) * machine.Mass);
        despawnTimer = DESPAWN_TIME_OUT;
    }
}

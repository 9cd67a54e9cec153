/*
 * Passes collisions on from the object where they happen to a master elsewhere.
 * AddCollisionComponent picks the kind of relay that fits the master's CollisionCallback, finds or
 * adds it on the target and links the two both ways; RemoveCollisionComponent undoes this. The
 * handlers stand in the base class, and the sealed kinds differ only in the interfaces they
 * declare.
 */
namespace Kr.KrPhysics;

/// <summary>
/// Stands on an object and tells a component elsewhere of its collisions. Each kind below is told only what it passes on.
/// </summary>
public abstract class KrOnCollision : KrBehaviour
{
    /// <summary>
    /// The handlers use it without a test for null, so it has to be set before the first collision
    /// arrives.
    /// </summary>
    public IKrOnCollision? masterComponent;

    /// <summary>Puts the relay for the wanted moments on the master's target. There is none for Exit alone.</summary>
    public static void AddCollisionComponent(IKrOnCollision master)
    {
        // The flags must match a whole combination. For any other, the relay the master already
        // holds is linked again, or nothing happens if it has none.
        KrOnCollision? relay = master.CollisionCallback switch
        {
            KrPhysicsCallback.Enter => For<KrOnCollisionN>(master),
            KrPhysicsCallback.Stay => For<KrOnCollisionS>(master),
            KrPhysicsCallback.Enter | KrPhysicsCallback.Stay => For<KrOnCollisionNS>(master),
            KrPhysicsCallback.Enter | KrPhysicsCallback.Exit => For<KrOnCollisionNX>(master),
            KrPhysicsCallback.Stay | KrPhysicsCallback.Exit => For<KrOnCollisionSX>(master),
            KrPhysicsCallback.Enter | KrPhysicsCallback.Stay | KrPhysicsCallback.Exit => For<KrOnCollisionNSX>(master),
            _ => master.CollisionComponent,
        };
        if (!relay) return;
        relay.masterComponent = master;
        master.CollisionComponent = relay;
    }

    private static T For<T>(IKrOnCollision master) where T : KrOnCollision, new()
    {
        // Several masters may share a target, so a relay is used again only if it serves this very
        // master; calling twice with the same flags adds no second one.
        T? relay = master.TargetSceneObject.GetAll<T>().Find(relay => relay.masterComponent == master);
        return relay ? relay : master.TargetSceneObject.Add<T>();
    }

    /// <summary>
    /// Only for a relay that is linked to a master. The master lets go of it first, so that it
    /// keeps no reference to a destroyed relay.
    /// </summary>
    public void RemoveCollisionComponent()
    {
        masterComponent!.CollisionComponent = null;
        Destroy();
    }

    public void OnCollisionEnter(Collision collision) => masterComponent!.KrOnCollisionEnter(collision);

    public void OnCollisionStay(Collision collision) => masterComponent!.KrOnCollisionStay(collision);

    public void OnCollisionExit(Collision collision) => masterComponent!.KrOnCollisionExit(collision);
}

/// <summary>
/// The inherited public method fulfils the interface, so a new kind needs no body, only its case in
/// AddCollisionComponent.
/// </summary>
public sealed class KrOnCollisionN : KrOnCollision, ICollisionEnter;

public sealed class KrOnCollisionS : KrOnCollision, ICollisionStay;

public sealed class KrOnCollisionNS : KrOnCollision, ICollisionEnter, ICollisionStay;

public sealed class KrOnCollisionNX : KrOnCollision, ICollisionEnter, ICollisionExit;

public sealed class KrOnCollisionSX : KrOnCollision, ICollisionStay, ICollisionExit;

public sealed class KrOnCollisionNSX : KrOnCollision, ICollisionEnter, ICollisionStay, ICollisionExit;

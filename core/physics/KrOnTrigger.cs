namespace Kr.KrPhysics;

/// <summary>Stands on a trigger and tells a component elsewhere who is inside. Each kind below is told only what it passes on.</summary>
public abstract class KrOnTrigger : KrBehaviour
{
    public IKrOnTrigger? masterComponent;

    /// <summary>Puts the relay for the wanted moments on the master's target. There is none for Enter or Exit alone.</summary>
    public static void AddTriggerComponent(IKrOnTrigger master)
    {
        KrOnTrigger? relay = master.TriggerCallback switch
        {
            KrPhysicsCallback.Stay => For<KrOnTriggerS>(master),
            KrPhysicsCallback.Enter | KrPhysicsCallback.Stay => For<KrOnTriggerNS>(master),
            KrPhysicsCallback.Enter | KrPhysicsCallback.Exit => For<KrOnTriggerNX>(master),
            KrPhysicsCallback.Stay | KrPhysicsCallback.Exit => For<KrOnTriggerSX>(master),
            KrPhysicsCallback.Enter | KrPhysicsCallback.Stay | KrPhysicsCallback.Exit => For<KrOnTriggerNSX>(master),
            _ => master.TriggerComponent,
        };
        if (!relay) return;
        relay.masterComponent = master;
        master.TriggerComponent = relay;
    }

    private static T For<T>(IKrOnTrigger master) where T : KrOnTrigger, new()
    {
        T? relay = master.TargetSceneObject.GetAll<T>().Find(relay => relay.masterComponent == master);
        return relay ? relay : master.TargetSceneObject.Add<T>();
    }

    public void RemoveTriggerComponent()
    {
        masterComponent!.TriggerComponent = null;
        Destroy();
    }

    public void OnTriggerEnter(Collider other) => masterComponent!.KrOnTriggerEnter(other);

    public void OnTriggerStay(Collider other) => masterComponent!.KrOnTriggerStay(other);

    public void OnTriggerExit(Collider other) => masterComponent!.KrOnTriggerExit(other);
}

public sealed class KrOnTriggerS : KrOnTrigger, ITriggerStay;

public sealed class KrOnTriggerNS : KrOnTrigger, ITriggerEnter, ITriggerStay;

public sealed class KrOnTriggerNX : KrOnTrigger, ITriggerEnter, ITriggerExit;

public sealed class KrOnTriggerSX : KrOnTrigger, ITriggerStay, ITriggerExit;

public sealed class KrOnTriggerNSX : KrOnTrigger, ITriggerEnter, ITriggerStay, ITriggerExit;

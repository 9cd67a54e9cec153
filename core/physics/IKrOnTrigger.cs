namespace Kr.KrPhysics;

/// <summary>Learns of the triggers of another object, through a relay that stands on that object.</summary>
public interface IKrOnTrigger
{
    KrPhysicsCallback TriggerCallback { get; }

    /// <summary>The relay that serves this component now.</summary>
    KrOnTrigger? TriggerComponent { get; set; }

    SceneObject TargetSceneObject { get; }

    /// <summary>Puts up the relay or takes it away.</summary>
    void HandleTriggerComponent(bool activate);

    void KrOnTriggerStay(Collider other);

    void KrOnTriggerEnter(Collider other);

    void KrOnTriggerExit(Collider other);
}

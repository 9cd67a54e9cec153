namespace Kr.KrPhysics;

/// <summary>Learns of the collisions of another object, through a relay that stands on that object.</summary>
public interface IKrOnCollision
{
    KrPhysicsCallback CollisionCallback { get; }

    /// <summary>The relay that serves this component now.</summary>
    KrOnCollision? CollisionComponent { get; set; }

    SceneObject TargetSceneObject { get; }

    /// <summary>Puts up the relay or takes it away.</summary>
    void HandleCollisionComponent(bool activate);

    void KrOnCollisionStay(Collision collision);

    void KrOnCollisionEnter(Collision collision);

    void KrOnCollisionExit(Collision collision);
}

namespace Kr;

/// <summary>The layers of scene objects. They decide what collides with an object and which cameras see it.</summary>
public enum KrLayer
{
    Default = 0,

    /// <summary>Small details that the camera leaves out early.</summary>
    TransparentFX = 1,
    Water = 4,
    UI = 5,
    Coupling = 9,
    SweepTest = 10,

    /// <summary>Colliders of a machine that its own parts pass through.</summary>
    M_CompIgnore = 11,
    M_Comp = 12,
    MachineTrigger = 13,
    HookTrigger = 14,
    DigableGround = 15,

    /// <summary>Buckets, blades and whatever else works the ground.</summary>
    GroundManipulator = 16,
    M_Wheel = 17,
    M_Body = 18,
    CargoTrigger = 19,
    PavingGround = 20,
    ContextMenuTrigger = 21,
    NPC_Systems = 22,

    /// <summary>Solid for machines, open for what is unloaded.</summary>
    SolidPassThrough = 23,
    CargoObject = 24,

    /// <summary>What the driver points at in a cockpit. It touches nothing.</summary>
    Cockpit = 26,
    ForkLiftTrigger = 27,

    /// <summary>The forks themselves.</summary>
    ForkLiftCollision = 28,

    /// <summary>As M_CompIgnore, while the machine is being driven.</summary>
    M_CompIgnore_Active = 29,

    /// <summary>Round a parked car, which notices there who comes too near.</summary>
    ParkedCarTrigger = 30,
}

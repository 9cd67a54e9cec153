namespace Kr.MachineSystem;

/// <summary>How a machine stands to others: alone, towing, towed, or driven by its autopilot.</summary>
[Flags]
public enum KrCouplingState
{
    Undefined = 0,
    Solo = 1,

    /// <summary>Tows another machine.</summary>
    Active = 2,

    /// <summary>Is towed.</summary>
    Passive = 4,
    AutoPilot = 8,
    Coupled = Active | Passive,
    PlayerControlled = Solo | Coupled,
    Always = PlayerControlled | AutoPilot,
}

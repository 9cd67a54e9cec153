namespace Kr.MachineSystem;

/// <summary>What a machine's parts may do now: nothing, drive, or work.</summary>
[Flags]
public enum KrMachineState
{
    Undefined = 0,
    Off = 1,
    Drive = 2,
    Function1 = 4,
    Function2 = 8,
    Active = Drive | Function1 | Function2,
    Always = Off | Active,
}

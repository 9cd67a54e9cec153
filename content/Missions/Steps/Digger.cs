using static Kr.MachineSystem.KrMachine;

namespace Kr.Content.Missions;

/// <summary>A machine that digs, and the numbers that missions need of its arm's parts.</summary>
/// <param name="Load">What the bucket holds.</param>
internal sealed record Digger(MachineID Machine, int Boom, int Stick, int Bucket, int Load)
{
    public static Digger Excavator(MachineID machine) => new(machine, 20, 30, 40, 41);

    public static Digger Backhoe(MachineID machine) => new(machine, 41, 42, 43, 44);
}

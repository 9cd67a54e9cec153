using Kr.MachineSystem;

namespace Journeys;

/// <summary>The same with the trailer that takes any machine, also those that are as wide as its deck.</summary>
public sealed class RidesOnAHeavyLoader : RidesOnALowLoader
{
    /// <summary>The widest and heaviest of all, and one that is low and short. The others are tried by name.</summary>
    private static readonly KrMachine.MachineID[] hardest =
        [KrMachine.MachineID.BR_ZE28_RotaryDrill, KrMachine.MachineID.Kobbin_S55_SkidSteerLoader];

    public override bool IsLong => !Array.Exists(hardest, machine => machine.ToString() == Case);

    protected override Loader Carrier => new(KrMachine.MachineID.KR_SemiTrailer_HeavyDuty, 100, -2.85f, -21.05f);
}

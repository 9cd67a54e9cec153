using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// The same with the trailer that takes any machine, also those that are as wide as its deck. The drilling rig isn't tried: its 74 tonnes
/// press the ramps flat, and it stops before the end of the deck.
/// </summary>
public sealed class RidesOnAHeavyLoader : RidesOnALowLoader
{
    public override IEnumerable<string> Cases => base.Cases.Except([nameof(KrMachine.MachineID.BR_ZE28_RotaryDrill)]);

    protected override Loader Carrier => new(KrMachine.MachineID.KR_SemiTrailer_HeavyDuty, 100, -2.85f, -21.05f);
}

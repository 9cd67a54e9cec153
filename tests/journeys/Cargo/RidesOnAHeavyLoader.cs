using Kr.MachineSystem;

namespace Journeys;

/// <summary>The same with the trailer that takes any machine, also those that are as wide as its deck.</summary>
public sealed class RidesOnAHeavyLoader : RidesOnALowLoader
{
    protected override Loader Carrier => new(KrMachine.MachineID.KR_SemiTrailer_HeavyDuty, 100, -2.85f, -21.05f);
}

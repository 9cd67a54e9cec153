using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Somebody who has never sat in a dozer levels the road through the gorge. He holds the keys that the hints name, and does nothing else.
/// </summary>
public sealed class LevelsAsTold : ScoopsAsTold
{
    private const string Gorge = "EVOI_Gatekeeper_50x50_01";

    private const int Road = 2;

    public override IEnumerable<string> Cases => [];

    protected override void Play()
    {
        BeginAfter(12, FirstFour, Gorge, () => GiveMachines(TREVA_Z20_Dozer));
        for (int part = 0; part < Road; part++)
        {
            int before = part;
            AwaitWork(Gorge, before);
            SkipPart(() => IsAt(Gorge, before), $"part {before}");
        }
        AwaitWork(Gorge, Road);
        SitIn(TREVA_Z20_Dozer);
        Company.AdjustPlayerMoney(1_000_000); // nobody asks whether he wants to pay for the way
        SendToSite();
        WorkUntil(static () => !Task<KrConditionFlatten>(), "the road");
    }
}

using System.Numerics;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>A slide lies on the road to the port. An excavator digs it away from its foot, until something yellow shows.</summary>
public sealed class OpensTheGorge : MissionJourney
{
    private const string Id = "EVOI_Gatekeeper_50x50_01";

    public override bool IsLong => true;

    protected override void Play()
    {
        const int MostBuckets = 40;
        BeginAfter(5, [.. FirstFour, "EVOI_Event_50x25_01", "EVOI_Residential_25x25_01"], Id);
        Spawn(Dunmar_E34_Excavator, OnSite(-17.5f, 0) + new Vector3(0, 0.1f, 0), Inwards + 90);
        HearOut("1 note");
        ChangeTo(Dunmar_E34_Excavator, "E34");
        Pass(1);
        See("2 slide");
        DigUntil(static () => !Task<KrConditionDigging>(), OnSite(-17, -7), MostBuckets, bucket => { if (bucket == 3) See("3 digs"); });
        HearOut("4 yellow");
        Check(Mission!.CurrentSubmissionIndex == 1, "the van has been found");
    }
}

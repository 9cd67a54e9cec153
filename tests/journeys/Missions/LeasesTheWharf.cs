using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// The gorge has just been opened. The way to a wharf is found on the map and driven with the company's truck, and the lease is signed.
/// </summary>
public sealed class LeasesTheWharf : CareerJourney
{
    private const string Gorge = "EVOI_Gatekeeper_50x50_01", Wharf = "HomebaseEVO2";

    public override bool IsLong => true;

    public override string Id => "Expansion_EVOII";

    protected override string[] Before => [.. FirstFour, "EVOI_Event_50x25_01", "EVOI_Residential_25x25_01"];

    protected override int Level => 5;

    /// <summary>Somebody else has dug through. This mission begins by itself then.</summary>
    protected override void Prepare()
    {
        Check(KrMissionManager.StartMission(Gorge), "the work in the gorge begins");
        int skipped = -1;
        for (double end = Clock.UnscaledNow + 300; !Mission || Mission.metaData.missionID != Id; Pass(0.5f))
        {
            Check(Clock.UnscaledNow < end, "the gorge is open, and the way to the port is next");
            if (KrUIManager.ActiveWindow) PressOkay();
            else if (Mission && Mission.ActiveSubmission && Mission.CurrentSubmissionIndex > skipped)
            {
                skipped = Mission.CurrentSubmissionIndex;
                Mission.SkipCurrentSubmission();
            }
        }
    }

    protected override void Work()
    {
        HearOut("1 letter");
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        Pass(1);
        See("2 way");
        ShowTheWayTo(Wharf);
        See("4 shown");
        Parcel yard = Layout.Shared[Wharf];
        Drive(static () => !Task<KrConditionMachineTrigger>() || KrUIManager.ActiveWindow, 300, new(175, 75), yard.At(0, -4));
        Picture("5 gorge");
        Drive(static () => KrUIManager.ActiveWindow, 300, yard.At(0, 8));
        HearOut("6 there");
        Drive(static () => false, 60, yard.At(0, 10));
        Sign();
    }

    private void Sign()
    {
        See("7 wharf");
        Tap(KeyCode.T);
        Pass(0.8f);
        See("8 menu");
        SignLease("9 lease");
        Pass(4);
        Picture("10 signed");
        Check(Company.PlayerUnlockedEVOStage == KrEVOStage.EVO2, "the company has settled in Brackwater");
    }
}

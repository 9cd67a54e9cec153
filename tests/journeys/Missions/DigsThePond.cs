/*
 * Plays a career mission in three stages: a ring is dug with the backhoe, filled with sand from
 * the plant, and planted with the crane truck. Each stage begins by hearing out the words that
 * introduce its task and then changes to its machine. Digging and tipping places are both measured
 * from RingAhead, so they move together when the ring does.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>A ring is dug round an island, sand put into it, and trees and turf bought and set.</summary>
public sealed class DigsThePond : CareerJourney
{
    private const string Plant = "GravelPlantEVO1";

    /// <summary>The middle of the ring lies so far from the street's side, and the backhoe stands so far from there.</summary>
    private const float RingAhead = 1.5f, Away = 6;

    public override bool IsLong => true;

    public override string Id => "EVOI_Landscape_25x25_01";

    protected override int Level => 2;

    protected override string[] Before => FirstFour;

    protected override void Prepare() => GiveMachines(Ostrin_B43_Backhoe);

    protected override void Work()
    {
        DigTheRing();
        BringSand();
        SetTheWillow();
    }

    private void DigTheRing()
    {
        HearOut("1 Plum");
        ChangeTo(Ostrin_B43_Backhoe, "B43");
        Pass(1);
        See("2 way");
        // Backs in to 1.5 - 6 = -4.5, short of the ring.
        DriveIn(0, RingAhead - Away, isBackwards: true);
        See("3 ring");
        // The earth goes 5 m to the side and 1.5 m farther in than the backhoe stands, at -3.
        DigUntil(static () => !Task<KrConditionDigging>(), OnSite(5, RingAhead - Away + 1.5f), 24,
            bucket => { if (bucket == 3) See("4 digs"); });
    }

    private void BringSand()
    {
        HearOut("5 sand");
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        DriveToBay(Plant);
        FillUnder("SAND", Plant);
        KrConditionUnloadBulk ring = Task<KrConditionUnloadBulk>()!;
        TipOnSite(0, RingAhead - 1.6f);
        // The last sand may end this part and black out the screen, and then there is nothing to
        // picture.
        if (!KrUIWindowController.IsBlack) See("8 tipped");
        Until(() => !Task<KrConditionUnloadBulk>(), $"the ring has its sand, not {ring.Progress:0.00}", 20);
    }

    private void SetTheWillow()
    {
        HearOut("9 willow");
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        BuyOntoTruck(("Pallet_Sod_01", 1), ("Tree_Cargo", 2));
        DriveIn(0, -5.7f);
        See("10 site");
        Untie();
        SetPieces(ReadyTheCrane(), clear: 1.8f);
        SeeTheResult("11 pond");
        HearOut("12 ducks");
    }
}

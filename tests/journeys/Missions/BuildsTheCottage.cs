using Kr;
using Kr.Content.Cargo;
using Kr.Content.World;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>A house in one day: a hole for a tank is dug, a slab poured with one load, bricks and the roof lifted.</summary>
public sealed class BuildsTheCottage : CareerJourney
{
    /// <summary>Where the tank's hole is on the site.</summary>
    private const float TankRight = -7.5f, TankAhead = 3;

    public override bool IsLong => true;

    public override string Id => "EVOI_Residential_25x25_01";

    protected override int Level => 3;

    protected override string[] Before => [.. FirstFour, "EVOI_Event_50x25_01"];

    protected override void Prepare() => GiveMachines(Ostrin_B43_Backhoe);

    protected override void Work()
    {
        DigForTheTank();
        PourTheSlab();
        HearOut("8 bricks");
        SendHome(); // beside the backhoe, the mixer would bar the street
        Fetch(ahead: -6, (Goods.Bricks, 4));
        HearOut("10 roof");
        Fetch(ahead: -9.5f, (Goods.Rafters, 2), (Goods.RoofTiles, 2));
        SeeTheResult("12 house");
        HearOut("13 kettle");
    }

    private void DigForTheTank()
    {
        HearOut("1 Plum");
        ChangeTo(Ostrin_B43_Backhoe, "B43");
        DriveIn(TankRight, TankAhead - 5.6f, isBackwards: true);
        See("2 tank");
        DigUntil(static () => !Task<KrConditionDigging>(), OnSite(TankRight + 4.6f, TankAhead - 3.2f), 16,
            bucket => { if (bucket == 3) See("3 digs"); });
    }

    private void PourTheSlab()
    {
        HearOut("4 slab");
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        Rent(Ostrin_T66_Mixer_8x6, "T66");
        See("5 mixer");
        FillDrum("GravelPlantEVO1");
        BackUpTo(-0.6f, -0.8f);
        See("6 boards");
        PourAll();
    }

    /// <param name="ahead">Where the truck stands before the house.</param>
    private void Fetch(float ahead, params (string Cargo, int)[] order)
    {
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        BuyOntoTruck(order);
        DriveIn(0, ahead);
        See($"site for {order[0].Cargo}");
        Untie();
        SetPieces(ReadyTheCrane(), clear: 1.8f);
    }
}

/*
 * Plays the workshop job from start to end: Prepare puts three kinds of cargo into storage, and
 * Work pours the floor, changes to the truck with the crane, orders both pallets onto it and sets
 * them. The order matters, as the pallets must be loaded and the menu left before the crane is
 * readied.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using BuyCargoOption = Kr.KrCargoManager.BuyCargoOption;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>A floor is poured over a mixer's chute, and two pallets out of the warehouse are lifted into their places.</summary>
public sealed class MendsTheWorkshop : CareerJourney
{
    private const string Bricks = "Pallet_Bricks_01", Boards = "Pallet_Wood_01";

    public override string Id => "EVOI_GameStart_25x25_04";

    protected override string[] Before => ["EVOI_GameStart_25x25_01", "EVOI_GameStart_25x25_02", "EVOI_GameStart_25x25_03"];

    protected override void Prepare()
    {
        // Some cargo the job has no use for is bought first, so that the check on the warehouse's
        // first card in Work means something.
        string other = KrCargoManager.Instance.CargoData.First(static cargo => cargo.id is not (Bricks or Boards)).id;
        foreach (string piece in new[] { other, Bricks, Boards }) KrCargoManager.Instance.BuyCargos(piece, 1, BuyCargoOption.ToStorage);
    }

    protected override void Work()
    {
        HearOut("1 Hedda");
        Until(static () => Task<KrConditionConcrete>(), "the floor can be poured", 30);
        Pass(1);
        See("2 boards");
        PourAll();
        HearOut("4 walls");
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        Pass(1);
        See("5 pallets");
        EnterRoom(KrUIScreen.ScreenType.Warehouse);
        See("6 warehouse");
        string first = KrUIManager.ActiveMenu!.Object.GetInChildren<KrUICardCargo>()!.Item!.id;
        Check(first is Bricks or Boards, $"the warehouse opens on what the job needs, not on {first}");
        Order(Bricks, 1, OntoTheTruck);
        Order(Boards, 1, OntoTheTruck);
        LeaveMenu();
        TruckCraneDriver crane = ReadyTheCrane();
        See("7 crane");
        // Each miss adds 1.5 m for the tries after it: 1.8, then 3.3, then 4.8 m. A third miss,
        // counted over both pallets, fails the journey.
        SetPieces(crane, clear: 1.8f);
        SeeTheResult("8 walls");
        HearOut("9 bootprint");
        Tap(KeyCode.N); // the only button that is lit
        Arrive(KrUIScreen.ScreenType.Motorpool);
        See("10 workshop");
        LeaveMenu();
    }
}

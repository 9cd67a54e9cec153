/*
 * Takes one truck through a whole mission: two toilets are lifted onto its bed at the merchant's,
 * carried to the square and set down, the remaining pieces follow, and the truck drives off. The
 * crane binds the order: it is made ready after each arrival, before anything is lifted, and
 * packed up before the truck moves again. Each place of work therefore gets its own crane driver.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// With nothing but the first truck, cargo is fetched from the merchant's, set on the market square, and the truck taken away.
/// </summary>
public sealed class SetsUpTheFair : CareerJourney
{
    private const string Toilet = "MobileToilet_01";

    public override bool IsLong => true;

    public override string Id => "EVOI_Event_50x25_01";

    protected override string[] Before => ["EVOI_GameStart_25x25_01", "EVOI_GameStart_25x25_02", "EVOI_GameStart_25x25_03"];

    protected override void Work()
    {
        HearOut("1 Plum");
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        Pass(1);
        See("2 way");
        AskForTheWay();
        FetchToilets();
        Parcel square = Layout.Shared["EVO1_Fair_001"];
        Drive(static () => false, 300, OnSite(4, -6).OnMap());
        Park(OnSite(4, 0).OnMap());
        ChooseByKeys(KrText.toggleCargoFixation);
        TruckCraneDriver crane = ReadyTheCrane();
        // Two spots 1.6 apart in one row, 2 short of half the depth: a Depth of 50 would give 23.
        foreach (float right in new[] { -3, -1.4f })
        {
            Check(crane.TakeUp(OnTheTruck()), "the hook takes a toilet from the truck");
            Check(crane.SetDown(square.At(right, square.Depth / 2 - 2).At(square.Level), clear: 2), "it stands on the square");
        }
        See("5 toilets");
        HearOut("6 power");
        See("7 slots");
        SetPieces(crane, clear: 1.8f);
        HearOut("8 lamps");
        PackUpTheCrane();
        // Ends as soon as the condition to clear the area is gone, even if the point beside the
        // square is not reached.
        Drive(static () => !Task<KrConditionClearArea>(), 120, square.At(45, -14));
        Until(static () => KrAdministration.CinematicActive, "the evening begins", 30);
        Pass(5);
        Picture("9 evening");
        HearOut("10 band");
    }

    /// <summary>He closed the question where to go, and was led to the fair without its toilets.</summary>
    private void AskForTheWay()
    {
        Task<KrConditionDeliverObjects>()!.NavigateToLocation();
        Pass(1);
        Tap(KeyCode.Escape);
        Pass(1);
        // Without a target goal is null, and the check fails instead of throwing.
        KrLocation? goal = KrUIHUDController.Instance!.minimap!.TargetLocation;
        Check(goal?.uid == "BuildingMerchantEVO1", $"the arrow leads to the toilets, not to {goal?.uid}");
    }

    private void FetchToilets()
    {
        Parcel yard = Layout.Shared["BuildingMerchantEVO1"];
        Drive(static () => false, 300, yard.At(0, 8), yard.At(0, yard.Depth / 2 - 3));
        Pass(1);
        See("3 toilets");
        TruckCraneDriver crane = ReadyTheCrane();
        KrCargoAreaMobile bed = KrMachineManager.CurrentMachine!.CargoArea!;
        // Places in the bed's own space, 1.2 apart side by side; ToWorldPoint turns them with the
        // truck, however it is parked.
        foreach (float side in new[] { 0.6f, -0.6f })
        {
            // Searched anew in each round, for a piece that has an object and is free. First
            // throws when none is left.
            KrCargoObject toilet = KrCargoManager.Instance.GetCargosById(Toilet, excludeMissionObjects: false)
                .First(static piece => piece.obj && piece.IsFree).obj!;
            Check(crane.TakeUp(toilet), "the hook takes a toilet");
            Check(crane.SetDown(bed.Transform.ToWorldPoint(new Vector3(side, 0, -1.95f)), clear: 2), "it stands on the truck");
        }
        See("4 loaded");
        PackUpTheCrane();
        var driver = new YardDriver(KrMachineManager.CurrentMachine!, Step);
        // Turns the truck against the yard's inward direction, so that the drive to the square
        // begins facing out.
        driver.TurnTo(Degrees(-yard.Inwards), first: -1);
    }

    /// <summary>
    /// Passes over empty entries in the list, and throws if the bed holds nothing.
    /// </summary>
    private static KrCargoObject OnTheTruck() =>
        KrMachineManager.CurrentMachine!.CargoArea!.cargoObjects.First(static piece => piece)!;
}

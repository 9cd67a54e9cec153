using System.Numerics;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

// Bought pieces that a truck's crane sets into their places: the way of a company that can't have them delivered there yet.
public sealed partial class PlaysByHand
{
    private void SetByTruck(KrConditionDeliverObjects task)
    {
        const string OntoTheTruckHere = "Way 3";
        const float Clear = 1.5f, Beside = 5;
        Take(Ostrin_T66_FlatbedTruck);
        BringTo(SellerOf(task.cargoIDs[0]));
        OpenPlace(KrUIScreen.ScreenType.BuildingMerchant);
        foreach (var same in Slots.GroupBy(static slot => slot.CargoID).ToArray()) Order(same.Key, same.Count(), OntoTheTruckHere);
        LeaveMenu();
        TieDown();
        See("loaded at the merchant's");
        BringTo(Mission!.location!);
        Vector3[] places = [.. Slots.Select(static slot => Mission!.Transform.ToLocalPoint(slot.Transform.Position))];
        Vector3 middle = places.Aggregate(Vector3.Add) / places.Length;
        // On a street it stands beside the work, where the street is.
        GoOnto(middle.X, !IsOnRoad ? middle.Z : middle.Z < -Beside ? middle.Z + Beside : middle.Z - Beside);
        Untie();
        SetPieces(ReadyTheCrane(), Clear);
        See("set by the truck");
        PackUpTheCrane();
    }
}

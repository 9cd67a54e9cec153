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
        const float Clear = 1.5f;
        Take(Ostrin_T66_FlatbedTruck);
        BringTo(SellerOf(task.cargoIDs[0]));
        OpenPlace(KrUIScreen.ScreenType.BuildingMerchant);
        foreach (var same in Slots.GroupBy(static slot => slot.CargoID).ToArray()) Order(same.Key, same.Count(), OntoTheTruckHere);
        LeaveMenu();
        TieDown();
        See("loaded at the merchant's");
        BringTo(Mission!.location!);
        StandBeside([.. Slots.Select(static slot => Mission!.Transform.ToLocalPoint(slot.Transform.Position))]);
        Untie();
        SetPieces(ReadyTheCrane(), Clear);
        See("set by the truck");
        PackUpTheCrane();
    }

    /// <summary>In the middle of a site; on a street before the work, or beside it when that is on the pavement.</summary>
    private void StandBeside(Vector3[] places)
    {
        const float Before = 6.5f, Beside = 5;
        Vector3 middle = places.Aggregate(Vector3.Add) / places.Length;
        float side = MathF.Sign(Mission!.Transform.ToLocalPoint(Machine.GetPosition()).X - middle.X);
        if (!IsOnRoad) GoOnto(middle.X, middle.Z);
        else if (MathF.Abs(middle.Z) < Beside) GoOnto(middle.X + side * Before, 0);
        else GoOnto(middle.X, middle.Z - MathF.Sign(middle.Z) * Beside);
    }
}

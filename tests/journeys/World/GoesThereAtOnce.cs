using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Whoever chooses "Jump there" on the map stands where his job goes on: before the lane of the chute that it wants, with his tail in
/// the bay that buys his load, or in the merchant's yard beside the goods.
/// </summary>
public sealed class GoesThereAtOnce : Journey
{
    /// <summary>Metres by which a plant's lane may lie aside, and from which a truck's crane reaches a merchant's goods.</summary>
    private const float Straight = 0.5f, Reach = 4;

    /// <summary>Metres from the truck's middle to the bay behind it, and to the chute ahead, at most.</summary>
    private const float NearTail = 10, BeforeLane = 40;

    /// <summary>Metres of free ground before a machine that was brought to a merchant.</summary>
    private const float RoomAhead = 10;

    /// <summary>Metres that the view may move in its first second: from farther away, it would come through walls.</summary>
    private const float Still = 1;

    private readonly List<string> faults = [];
    private KrMachine truck = null!;

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeatInOpenCountry();
        truck = SitIn(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane);
        foreach (Place place in AllPlaces.Definitions)
        {
            Parcel parcel = Layout.Shared[place.Id];
            if (place.Type == KrLocationType.GravelPlant)
            {
                foreach (Chute chute in place.Chutes) GoTo(place, chute.Label, parcel.At(chute.Mouth.X, chute.Mouth.Z).At(parcel.Level));
                GoTo(place, "bay", parcel.At(place.Tip!.Value.X, place.Tip.Value.Z).At(parcel.Level));
            }
            else if (place.Type == KrLocationType.BuildingMerchant)
            {
                Plot goods = place.Goods!.Value;
                GoTo(place, "goods", parcel.At(goods.Middle.X, goods.Middle.Y).At(parcel.Level));
                GoTo(place, "goods behind the fence", parcel.At(goods.Left + 1, goods.Near + 1).At(parcel.Level));
            }
        }
        Check(faults.Count == 0, $"everybody stands where his job goes on, but {string.Join("; ", faults)}");
    }

    private void GoTo(Place place, string what, Vector3 goal)
    {
        KrLocation location = KrLocationManager.Instance.GetLocation(place.Id)!;
        KrUIHUDController.Instance!.minimap!.LeadTo(goal);
        KrUIManager.ShowMap(show: true, counterEnableHUD: true, playSound: true, fadeToBlack: false);
        int price = QuickTravel.CostTo(location);
        Pass(1); // the player reads the price
        KrUIMapController.Instance!.JumpToLocation(location, price);
        Step();
        Until(static () => !KrAdministration.GameLoading, $"the truck is at {place.Id}", LoadingTime);
        Vector3 eye = KrCameraManager.CurrentCamera!.Transform.Position;
        Pass(1);
        float glide = Vector3.Distance(eye, KrCameraManager.CurrentCamera.Transform.Position);
        if (glide > Still) faults.Add($"the view of {place.Id} {what} begins {glide:0} m away");
        Vector3 seen = truck.MainTransform!.ToLocalPoint(goal);
        bool isRight = place.Type == KrLocationType.BuildingMerchant
            ? IsBesideGoods(place) && HasRoomAhead()
            : MathF.Abs(seen.X) < Straight && (what == "bay" ? seen.Z is < 0 and > -NearTail : seen.Z is > 0 and < BeforeLane);
        Console.WriteLine($"{place.Id} {what}: {seen:0.0}, the view moved {glide:0.0} m {(isRight ? "" : "WRONG")}");
        if (!isRight) faults.Add($"{place.Id} {what}");
        if (!isRight || what is "CONCRETE" or "bay" || place.Type == KrLocationType.BuildingMerchant) Picture($"{place.Id} {what}");
    }

    private bool IsBesideGoods(Place place)
    {
        Parcel parcel = Layout.Shared[place.Id];
        Plot goods = place.Goods!.Value;
        Vector2 one = parcel.At(goods.Left, goods.Near), other = parcel.At(goods.Right, goods.Far), at = truck.GetPosition().OnMap();
        return Vector2.Distance(at, Vector2.Clamp(at, Vector2.Min(one, other), Vector2.Max(one, other))) < Reach;
    }

    private bool HasRoomAhead()
    {
        Transform body = truck.MainTransform!;
        Vector3 from = body.ToWorldPoint(truck.MachineBounds[0] with { X = 0, Y = 1.2f } + Vector3.UnitZ);
        return !Physics.BoxCast(from, new(1.4f, 0.5f, 0.1f), body.Forward, out _, body.Rotation, RoomAhead, ~0, TriggerQuery.Ignore);
    }
}

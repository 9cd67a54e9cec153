namespace Kr.Content.World;

/// <summary>
/// Finds the places along all roads where machines can wait: several near each site and bank, and others at even distances. It needs the
/// roads and the parcels only. Whatever else is built later leaves them free: houses stand back, and nobody parks there.
/// </summary>
internal sealed class LayBys
{
    /// <summary>Bays near a site and near a bank, how many of them lie in a row, and how many rows follow each other.</summary>
    private const int AtSite = 6, AtBank = 3, InARow = 2, Rows = 3;

    /// <summary>Metres from an entrance within which they are looked for, and between others along a road.</summary>
    private const float Reach = 170, Apart = 90;

    /// <summary>Metres that stay free beside the front of a site, and to either side of an entrance across the road.</summary>
    private const float BesideFront = 6, BesideEntrance = 9;

    /// <summary>Metres from junctions, gates and bridges.</summary>
    private const float FromJunction = 9, FromGate = 4, FromBridge = 10;

    /// <summary>Metres from a junction within which a house of the other street may reach out.</summary>
    private const float FromCorner = 20;

    /// <summary>Metres to a parcel, a barrier, and a speed camera or medal.</summary>
    private const float FromParcel = 2, FromBarrier = 30, FromThing = 5;

    /// <summary>Metres by which the road may bend away from one, or into it.</summary>
    private const float Bend = 0.5f;

    private const float Step = 2;

    private readonly Network network;
    private readonly List<Parcel> parcels;
    private readonly Vector2[] things;
    private readonly List<LayBy> found = [];

    private LayBys(Network network, List<Parcel> parcels)
    {
        (this.network, this.parcels) = (network, parcels);
        things = [.. Line.Of(Plan.Medals), .. Plan.SpeedTraps.Select(trap => SpeedTraps.PlaceOf(trap, network).At)];
    }

    public static List<LayBy> Find(Network network, List<Parcel> parcels)
    {
        var layBys = new LayBys(network, parcels);
        foreach (Parcel parcel in parcels)
            if (parcel.Plan is SitePlan) layBys.AddNear(parcel, AtSite);
            else if (parcel.Plan is YardPlan { Type: KrLocationType.Bank }) layBys.AddNear(parcel, AtBank);
        foreach (Roadway road in network.Roads.Where(static road => road.Kind != RoadKind.Drive)) layBys.AddAlong(road);
        return layBys.found;
    }

    /// <summary>First those from which one has the entrance ahead, as near as can be. Neighbours share theirs.</summary>
    private void AddNear(Parcel parcel, int bays)
    {
        var counted = new HashSet<LayBy>();
        for (int row = 0; row < Rows; row++)
            foreach (bool isAhead in new[] { true, false })
                foreach (int side in new[] { 1, -1 })
                {
                    if (counted.Sum(static layBy => layBy.Bays) >= bays) return;
                    if (FindFrom(parcel, isAhead ? -side : side, side, counted) is not { } layBy) continue;
                    counted.Add(layBy);
                    if (!found.Contains(layBy)) found.Add(layBy);
                }
    }

    /// <param name="way">In which direction one goes from the entrance.</param>
    /// <param name="counted">Those that lie there already, and aren't enough.</param>
    private LayBy? FindFrom(Parcel parcel, int way, int side, HashSet<LayBy> counted)
    {
        Roadway road = parcel.Road;
        float entrance = parcel.Access.Along;
        bool isBesideFront = parcel.IsOnRoad || Vector2.Dot(Line.Right(road.Line.Ahead(entrance)) * side, parcel.Inwards) > 0;
        for (float away = isBesideFront ? parcel.Width / 2 + BesideFront : BesideEntrance; away < Reach; away += Step)
        {
            float start = entrance + way * away;
            LayBy? other = found.Find(other => other.IsBeside(road, side, start, start + 0.1f));
            if (other is not null && !counted.Contains(other)) return other;
            for (int bays = InARow; bays > 0 && other is null; bays--)
            {
                float from = way > 0 ? start : start - bays * LayBy.Bay;
                var layBy = new LayBy(road, from, bays, side) { IsBuilt = true };
                if (HasRoom(layBy, from) && WorldPlaces.StageOf(layBy.Middle) == WorldPlaces.StageOf(parcel)) return layBy;
            }
        }
        return null;
    }

    /// <summary>On either side by turns. Where houses stand near a lane, there are only those of the sites.</summary>
    private void AddAlong(Roadway road)
    {
        int side = 1;
        for (float along = 0; along < road.Line.Length; along += Step)
        {
            if (found.Exists(other => other.Road == road && other.IsBeside(along - Apart, along + Apart))) continue;
            var layBy = new LayBy(road, along, InARow, side);
            bool isAmongHouses = Landscape.TownDistance(layBy.Middle) < 0
                && (road.SectionAt(along).Outer < layBy.Outer || road.IsInJunction(along, FromCorner)
                    || road.IsInJunction(along + layBy.Length, FromCorner));
            if (isAmongHouses || !HasRoom(layBy, along)) continue;
            found.Add(layBy);
            side = -side;
        }
    }

    private bool HasRoom(LayBy layBy, float from)
    {
        Roadway road = layBy.Road;
        float to = from + layBy.Length;
        if (from < Step || to > road.Line.Length - Step) return false;
        if (Vector2.Distance(road.Line.At((from + to) / 2), (road.Line.At(from) + road.Line.At(to)) / 2) > Bend) return false;
        for (float along = from; along <= to; along += Step)
            if (road.KindAt(along) != road.KindAt(from) || road.IsBridged(along, FromBridge)
                || road.IsInJunction(along, FromJunction) || road.IsInJunction(along, FromGate, layBy.Side)) return false;
        const float Beyond = 4; // in a bend, the nearest place on the road lies a little before or behind
        int first = road.Line.StepAt(from - Beyond).Index, last = road.Line.StepAt(to + Beyond).Index + 1;
        for (float on = 0; on <= layBy.Length; on += Step)
            foreach (float aside in new[] { -LayBy.Half, 0, LayBy.Half })
                if (!IsLand(layBy.At(on, aside), road, first, last)) return false;
        return !Array.Exists(things, thing => layBy.DistanceTo(thing) < FromThing)
            && !Array.Exists(Plan.Barriers, barrier => layBy.DistanceTo(new(barrier.X, barrier.Z)) < FromBarrier)
            && !found.Exists(other => Oblong.Round(other.Middle, InARow * LayBy.Bay).Contains(layBy.Middle) && IsTouched(layBy, other));
    }

    /// <param name="first">The part of the road beside which it lies, from one of its points to another.</param>
    private bool IsLand(Vector2 place, Roadway road, int first, int last) => Plan.Playable.Grown(-20).Contains(place)
        && IsDry(place, road.HeightAt(road.Line.Nearest(place, first, last).Along))
        && !parcels.Exists(parcel => parcel.Area.Grown(FromParcel).Contains(place) || parcel.Apron?.Contains(place) == true)
        && !IsOnRoad(place, road);

    private bool IsOnRoad(Vector2 place, Roadway own)
    {
        foreach (var (road, first, last) in network.Near.At(place))
            if (road != own && road.Line.Nearest(place, first, last) is var foot
                && foot.Distance < road.SectionAt(foot.Along).Outer + FromParcel) return true;
        return false;
    }

    private static bool IsDry(Vector2 place, float height) => Landscape.Carve(place, height) > height - 0.1f;

    private static bool IsTouched(LayBy one, LayBy other)
    {
        for (float on = 0; on <= one.Length; on += Step)
            if (other.DistanceTo(one.At(on)) < 2.5f) return true;
        return false;
    }
}

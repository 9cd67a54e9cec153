using static Kr.Content.World.Plants.Relief;

namespace Kr.Content.World;

/// <summary>
/// A strip beside a road on which machines wait, one behind the other: off the lanes, and looking the way in which one drives there.
/// </summary>
public sealed class LayBy
{
    /// <summary>Metres for one machine, with room to pull out; only rigs are longer, and take the whole of it.</summary>
    public const float Bay = 16;

    /// <summary>Metres from the lane to a machine.</summary>
    private const float FromLane = 0.2f;

    /// <summary>Half of the metres that the widest machine needs.</summary>
    internal const float Half = 1.95f;

    /// <summary>Metres behind it in which people pass: in a wide street, the houses stand where they would anyway.</summary>
    internal const float Footway = 0.6f;

    /// <summary>Metres beyond its front end in which one pulls out into the lane, past whatever stands there.</summary>
    private const float WayOut = 14;

    /// <summary>Metres from the rear end of a bay to that of the machine.</summary>
    private const float BehindMachine = 1;

    private readonly float from, right;

    /// <summary>Metres along its road, with the way out into the lane.</summary>
    private readonly float roomFrom, roomTo;

    private readonly Vector2 rear, ahead;

    /// <param name="side">1 on the right of whoever drives along the road, -1 on the left.</param>
    internal LayBy(Roadway road, float from, int bays, int side)
    {
        (Road, Side, Bays) = (road, side, bays);
        this.from = from;
        roomFrom = side > 0 ? from : from - WayOut;
        roomTo = from + Length + (side > 0 ? WayOut : 0);
        float middle = from + Length / 2;
        right = road.KindAt(middle).Lanes * RoadKind.LaneWidth + FromLane + Half;
        ahead = road.Line.Ahead(middle) * side;
        rear = road.Line.At(middle, side * right) - ahead * Length / 2;
    }

    public Roadway Road { get; }

    public int Side { get; }

    /// <summary>Machines that find room.</summary>
    public int Bays { get; }

    /// <summary>It belongs to a site: the crew has laid gravel there.</summary>
    public bool IsBuilt { get; init; }

    public float Length => Bays * Bay;

    /// <summary>It lies in a town, where there is a pavement.</summary>
    public bool IsPaved => Road.SectionAt(from + Length / 2).Walk > 0;

    /// <summary>Metres from the middle of the road to its far edge, and to the houses behind it.</summary>
    public float Outer => right + Half;

    public float ToHouses => Outer + Footway;

    public Vector2 Middle => At(Length / 2);

    public Vector2 Ahead => ahead;

    /// <summary>A place so many metres from its rear end, and so far to the right.</summary>
    public Vector2 At(float on, float aside = 0) => rear + ahead * on + Line.Right(ahead) * aside;

    /// <summary>Round its middle: along the road, and to the right.</summary>
    public Oblong Footprint => new(-Length / 2, -Half, Length / 2, Half);

    /// <summary>Metres to its edge; negative inside.</summary>
    public float DistanceTo(Vector2 p)
    {
        Vector2 way = p - Middle;
        return Footprint.DistanceTo(new(Vector2.Dot(way, ahead), Vector2.Dot(way, Line.Right(ahead))));
    }

    /// <summary>Whether it lies beside a stretch of its road.</summary>
    public bool IsBeside(float start, float end) => from < end && start < from + Length;

    /// <summary>The same for one side of a road.</summary>
    public bool IsBeside(Roadway road, int side, float start, float end) => Road == road && Side == side && IsBeside(start, end);

    /// <summary>Whether one waits there, or drives out of it.</summary>
    public bool NeedsRoom(Roadway road, int side, float start, float end) =>
        Road == road && Side == side && roomFrom < end && start < roomTo;

    /// <summary>Metres from the middle of the road to a rail behind it, which comes back to the edge beyond the way out.</summary>
    public float ToRail(float along, float edge)
    {
        const float Bend = 8;
        float away = Math.Max(roomFrom - along, along - roomTo);
        return float.Lerp(ToHouses, edge, Math.Clamp(away / Bend, 0, 1));
    }

    /// <summary>Metres from the middle of the road at which people pass behind it; 0 where they needn't.</summary>
    public float FootwayAt(float along)
    {
        const float Bend = 6;
        float beyond = Math.Max(from - along, along - from - Length);
        return (Outer + Footway / 2) * Ease(1 - beyond / Bend);
    }

    /// <summary>Where the rear ends of machines are put down.</summary>
    public IEnumerable<Place> Rears =>
        Enumerable.Range(0, Bays).Select(bay => PlaceAt(bay * Bay + BehindMachine, 0, Length - bay * Bay - BehindMachine));

    /// <summary>The same for their middles. Rigs have one of their own.</summary>
    public IEnumerable<Place> Middles => Enumerable.Range(0, Bays).Select(bay => PlaceAt((bay + 0.5f) * Bay, 0, Bay))
        .Concat(Bays > 1 ? [PlaceAt(Length / 2, Bay, Length)] : []);

    private Place PlaceAt(float on, float least, float most)
    {
        const float Step = 4, Above = 0.1f;
        Ground ground = Layout.Shared.Ground;
        Vector3 at = ground.On(At(on));
        return new(new(at + Vector3.UnitY * Above, Turn.Look(ground.On(At(on + Step)) - at)), least, most);
    }

    /// <summary>Where a machine is put down that is longer than `Least` and not longer than `Most`, in metres.</summary>
    public readonly record struct Place(KrPoint Point, float Least, float Most);
}

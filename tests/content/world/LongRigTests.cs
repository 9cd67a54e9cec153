using System.Numerics;
using Kr;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Engine;

namespace Content.Tests;

/// <summary>
/// The longest rig of the career, a three-axle tractor with a heavy loader of 21 m, gets from the road into every yard and before every
/// site without touching anything solid. A patient driver tries several ways to swing out.
/// </summary>
public sealed class LongRigTests
{
    /// <summary>Metres from the tractor's plate, over its rear axles, to its nose and tail; and half its width with some room.</summary>
    private const float Nose = 5.5f, Tail = 1.7f, Half = 1.4f;

    /// <summary>Metres from the plate to where the loader gets wide, to the middle of its axles and to its rear; half its width.</summary>
    private const float Neck = 2.7f, Axles = 14.8f, Rear = 21.1f, LoaderHalf = 1.9f;

    /// <summary>Radians by which the loader's axles steer at most, and metres of the tightest circle that the plate can drive.</summary>
    private const float MostSteer = 0.55f, Tightest = 5.5f;

    /// <summary>Metres of road before a gate.</summary>
    private const float RunUp = 60;

    /// <summary>Metres from the front of a site to the middle of its lay-by, and in which one changes over there.</summary>
    private const float LayBy = 5, Change = 24;

    private const float Step = 0.4f;

    private static Layout World => Layout.Shared;

    public static TheoryData<string> Places =>
        [.. from parcel in World.Parcels
            where parcel.Plan is not YardPlan { Type: null } && (parcel.HasDrive || parcel.Apron is not null)
            select parcel.Plan.Id];

    [Theory]
    [MemberData(nameof(Places))]
    public void It_reaches(string id)
    {
        Parcel parcel = World[id];
        (string Name, Vector2[] Foot)[] solids = [.. SolidsRound(parcel)];
        var best = (Left: float.MaxValue, Fault: "there is no road");
        foreach (List<Vector2> way in parcel.HasDrive ? WaysIn(parcel) : WaysBefore(parcel))
        {
            (float left, string fault) = Drive(way, solids);
            if (fault.Length == 0) return;
            if (left < best.Left) best = (left, fault);
        }
        Assert.Fail($"{best.Fault}, {best.Left:0} m before its place");
    }

    /// <summary>From either side, swinging out more or less, turning in sooner or later, and to either side of the gate's middle.</summary>
    private static IEnumerable<List<Vector2>> WaysIn(Parcel parcel) =>
        from way in new[] { 1, -1 }
        from swing in new[] { 0, 1.5f, 3 }
        from late in new[] { -6, -2, 2f, 6 }
        from aside in new[] { 0, -1.5f, 1.5f }
        select WayIn(parcel, way, swing, late, aside);

    private static List<Vector2> WayIn(Parcel parcel, int way, float swing, float late, float aside)
    {
        Roadway road = parcel.Road;
        float gate = parcel.Access.Along;
        bool isToTheRight = Vector2.Dot(Line.Right(road.Line.Ahead(gate)) * way, parcel.Inwards) > 0;
        float outwards = (isToTheRight ? -1 : 1) * way;
        var route = new List<Vector2>();
        for (float left = RunUp; left > -late; left -= 1)
        {
            float along = gate - way * left;
            if (along < 0 || along > road.Line.Length) continue;
            route.Add(road.Line.At(along, way * Lane(road, along) + outwards * swing * Math.Clamp((RunUp - left - 25) / 15, 0, 1)));
        }
        // Until its tail has left the road
        float off = road.SectionAt(gate).Half - parcel.Access.Distance;
        float deepest = Math.Min(parcel.Depth - Nose - 1, Rear + off + 2);
        for (float deep = Math.Max(-parcel.Access.Distance + 6, -4); deep < deepest; deep += 1) route.Add(parcel.At(aside, deep));
        return route;
    }

    /// <summary>Onto a long lay-by. A short one between houses takes no such rig: it stops in the street before the site.</summary>
    private static IEnumerable<List<Vector2>> WaysBefore(Parcel parcel)
    {
        Roadway road = parcel.Road;
        int near = Vector2.Dot(Line.Right(road.Line.Ahead(parcel.Access.Along)), parcel.Inwards) > 0 ? 1 : -1;
        bool isLong = parcel.Width > Rear + Nose;
        return isLong
            ? from aside in new[] { LayBy, LayBy + 1.5f, LayBy + 3 }
              from late in new[] { 0, 8, 16f }
              select WayBefore(parcel, near, parcel.Access.Distance - aside, late)
            : new[] { near, -near }.Select(way => WayBefore(parcel, way, 0, 0));
    }

    /// <param name="aside">Metres from the middle of the road to the middle of the lay-by; 0 to stay in the lane.</param>
    /// <param name="late">Metres by which one turns in later than usual: houses may stand close to the lay-by.</param>
    private static List<Vector2> WayBefore(Parcel parcel, int way, float aside, float late)
    {
        Roadway road = parcel.Road;
        float begin = parcel.Access.Along - way * parcel.Width / 2;
        var route = new List<Vector2>();
        for (float at = -RunUp; at < parcel.Width - Nose; at += 1)
        {
            float along = begin + way * at;
            if (along < 0 || along > road.Line.Length) continue;
            float lane = Lane(road, along);
            float share = aside > 0 ? Math.Clamp((at - late) / Change + 0.5f, 0, 1) : 0;
            route.Add(road.Line.At(along, way * float.Lerp(lane, aside, share)));
        }
        return route;
    }

    /// <summary>Metres from the middle of the road to that of the rig: where the road is narrow, one needs it all.</summary>
    private static float Lane(Roadway road, float along) =>
        Math.Clamp(road.SectionAt(along).Half - LoaderHalf, 0, RoadKind.LaneWidth / 2);

    /// <summary>Gives the metres left where the rig touches something, and what; or no fault.</summary>
    private static (float Left, string Fault) Drive(List<Vector2> route, (string Name, Vector2[] Foot)[] solids)
    {
        if (route.Count < 30) return (float.MaxValue, "the road is too short");
        const int Loader = 22, LookAhead = 5;
        Vector2 plate = route[Loader];
        Vector2 tractor = Vector2.Normalize(route[Loader + 2] - plate);
        Vector2 loader = Vector2.Normalize(plate - route[Loader - (int)Axles]);
        for (int next = Loader; next < route.Count - 1;)
        {
            while (next < route.Count - 1 && Vector2.Distance(route[next], plate) < LookAhead) next++;
            Vector2 aim = Vector2.Normalize(route[next] - plate);
            tractor = Turned(tractor, Math.Clamp(Angle(tractor, aim), -Step / Tightest, Step / Tightest));
            float bend = Angle(loader, tractor);
            float steer = Math.Clamp(bend, -MostSteer, MostSteer);
            plate += tractor * Step;
            loader = Turned(loader, Step * (MathF.Sin(bend) + MathF.Cos(bend) * MathF.Tan(steer)) / Axles);
            if (MathF.Abs(bend) > 1.5f) return (route.Count - next, "it would fold up");
            foreach (var (name, solid) in solids)
                if (Touch(solid, Box(plate, tractor, -Tail, Nose, Half)) || Touch(solid, Box(plate, loader, -Rear, -Neck, LoaderHalf)))
                    return (route.Count - next, $"it touches {name} at {solid[0]:0.0}");
        }
        return (0, "");
    }

    private static Vector2 Turned(Vector2 way, float angle) => Vector2.TransformNormal(way, Matrix3x2.CreateRotation(angle));

    private static float Angle(Vector2 from, Vector2 to) => MathF.Atan2(from.X * to.Y - from.Y * to.X, Vector2.Dot(from, to));

    private static Vector2[] Box(Vector2 middle, Vector2 ahead, float from, float to, float half)
    {
        Vector2 right = Line.Right(ahead) * half;
        return [middle + ahead * from - right, middle + ahead * from + right, middle + ahead * to + right, middle + ahead * to - right];
    }

    /// <summary>Two oblongs touch unless a line along one of their sides parts them.</summary>
    private static bool Touch(Vector2[] one, Vector2[] two) => !IsParted(one, two) && !IsParted(two, one);

    private static bool IsParted(Vector2[] one, Vector2[] two)
    {
        for (int i = 0; i < 2; i++)
        {
            Vector2 side = one[i + 1] - one[i];
            float from = Vector2.Dot(one[i], side), to = Vector2.Dot(one[i + 1], side);
            if (Array.TrueForAll(two, p => Vector2.Dot(p, side) < from)) return true;
            if (Array.TrueForAll(two, p => Vector2.Dot(p, side) > to)) return true;
        }
        return false;
    }

    /// <summary>What a machine can't push away and doesn't pass below.</summary>
    private static IEnumerable<(string Name, Vector2[] Foot)> SolidsRound(Parcel parcel)
    {
        const float Near = 75, Clearance = 4.2f, Kerb = 0.3f;
        Vector2 gate = parcel.At(0, 0);
        var tiles = new HashSet<Int2>(from x in new[] { -Near, Near } from z in new[] { -Near, Near }
                                      select Tile.IndexOf((gate + new Vector2(x, z)).At(0)));
        foreach (Int2 tile in tiles)
            foreach (Thing thing in World.Lots.Things.At(Tile.AreaOf(tile).Middle).ToArray())
            {
                if (thing.Item.Role is Role.Loose or Role.Car || Vector2.Distance(thing.At.OnMap(), gate) > Near + 40) continue;
                foreach (SolidBox box in thing.Item.Look.Boxes)
                {
                    float half = box.Size.Y / 2;
                    if (box.Middle.Y - half < Clearance && box.Middle.Y + half > Kerb) yield return (thing.Item.Name, Foot(box, thing));
                }
            }
    }

    private static Vector2[] Foot(SolidBox box, Thing thing)
    {
        return [At(-0.5f, -0.5f), At(0.5f, -0.5f), At(0.5f, 0.5f), At(-0.5f, 0.5f)];

        Vector2 At(float right, float ahead)
        {
            Vector3 corner = Vector3.Transform(box.Size * new Vector3(right, 0, ahead), Turn.Look(box.Along));
            return Vector3.Transform(box.Middle + corner, thing.Matrix).OnMap();
        }
    }
}

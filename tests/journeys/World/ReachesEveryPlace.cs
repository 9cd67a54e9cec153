using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// The longest rig of the career, 30 m of tractor and heavy loader, is driven by the keys from the road into every yard, and before every
/// site: onto its lay-by if that is long enough.
/// </summary>
public sealed class ReachesEveryPlace : Journey
{
    private const KrMachine.MachineID Tractor = KrMachine.MachineID.DROVIK_VX_Tractor_D8,
        Trailer = KrMachine.MachineID.KR_SemiTrailer_HeavyDuty;

    /// <summary>Metres of road before a gate, and metres into a yard after which the whole rig is off the road.</summary>
    private const float RunUp = 85, Inside = 34;

    /// <summary>Metres of the lay-by before a site from the road's edge to its middle, and in which the rig gets there.</summary>
    private const float LayBy = 5, Swerve = 22;

    /// <summary>Of the trailer: where a road is narrow, one drives in its middle.</summary>
    private const float HalfWidth = 1.9f;

    private const float Patience = 90, Near = 7;

    private readonly List<string> missed = [];
    private KrMachine tractor = null!, trailer = null!;

    public override bool IsLong => true;

    public override IEnumerable<string> Cases => ["EVO1", "EVO2", "EVO3"];

    protected override bool IsInOpenWorld => true;

    private static Layout World => Layout.Shared;

    protected override void Play()
    {
        TakeTheSeatInOpenCountry();
        Couple();
        var stage = Enum.Parse<KrEVOStage>(Case);
        foreach (Parcel parcel in World.Parcels)
            if (parcel is { Within: null, Plan: not YardPlan { Type: null } } && WorldPlaces.StageOf(parcel) == stage) Visit(parcel);
        Check(missed.Count == 0, $"the rig reaches every place, also {string.Join("; ", missed)}");
    }

    private void Couple()
    {
        Parcel home = World["HomebaseEVO1"];
        trailer = PutBefore(Trailer, home, 40);
        tractor = PutBefore(Tractor, home, 20);
        SitIn(Tractor);
        Pass(1);
        KrMachineCouplingActive plate = tractor.GetInChildren<KrMachineCouplingActive>()!;
        Press(KeyCode.S);
        Until(() => plate.IsTriggered, "the trailer is within reach", 20);
        Release(KeyCode.S);
        Until(() => tractor.AbsCurrentSpeed < 0.1f, "the tractor stands");
        plate.ToggleMachineConnection();
        Pass(2);
        Check(tractor.HasConnectedPassiveCoupling, "the trailer is coupled");
    }

    /// <summary>A gate counts as wide enough when the rig gets through from one of the two sides: there is always a way to turn.</summary>
    private void Visit(Parcel parcel)
    {
        string told = "";
        foreach (int way in WaysTo(parcel))
        {
            if (TryFrom(parcel, way) is not { } fault)
            {
                Console.WriteLine($"reached {parcel.Plan.Id}{(told.Length > 0 ? ", but not from the other side: " + told : "")}");
                return;
            }
            told = fault;
        }
        missed.Add($"{parcel.Plan.Id} ({told})");
        Console.WriteLine("MISSED " + missed[^1]);
        Picture(parcel.Plan.Id);
    }

    /// <summary>First from the side on which the place lies to the right.</summary>
    private static int[] WaysTo(Parcel parcel)
    {
        Vector2 right = Line.Right(parcel.Road.Line.Ahead(parcel.Access.Along));
        int near = Vector2.Dot(right, parcel.Inwards) > 0 ? 1 : -1;
        return HasLongLayBy(parcel) ? [near] : [near, -near];
    }

    private static bool HasLongLayBy(Parcel parcel) => parcel.Apron is not null && parcel.Width > Inside;

    /// <summary>Gives what went wrong, or null.</summary>
    private string? TryFrom(Parcel parcel, int way)
    {
        List<Vector3> route = RouteInto(parcel, way);
        if (route.Count < 20) return "there is no road to it";
        Vector3 ahead = route[3] - route[0];
        tractor.SetObject(route[16] + new Vector3(0, 0.15f, 0), Turn.Look(ahead), SetObjectParams.None, ResetObjectType.SetPosition);
        tractor.ActivateFreezeState(true);
        trailer.ActivateFreezeState(true);
        Pass(3);
        tractor.ActivateFreezeState(false);
        trailer.ActivateFreezeState(false);
        Pass(0.5f);
        var driver = new RoadDriver(tractor, Step, route) { Fastest = 24 };
        double end = Clock.UnscaledNow + Patience;
        float stray = 0;
        while (!driver.IsThere && Clock.UnscaledNow < end && driver.TimesStuck < 2)
        {
            driver.Steer();
            Step();
            stray = Math.Max(stray, driver.Stray);
            bool isUpright = Math.Min(trailer.MainTransform!.Up.Y, tractor.MainTransform!.Up.Y) > 0.95f;
            if (!isUpright) return $"it tips over at {tractor.GetPosition():0}";
        }
        driver.Stop();
        if (Vector3.Distance(tractor.GetPosition(), route[^1]) < Near && driver.TimesStuck == 0) return null;
        return $"{(driver.TimesStuck > 0 ? "stuck" : "late")} at {tractor.GetPosition():0}, {driver.Left:0} m before its place, "
            + $"{stray:0} m astray";
    }

    private static List<Vector3> RouteInto(Parcel parcel, int way)
    {
        Roadway road = parcel.Road;
        // What lies on the road is reached where it begins.
        float before = parcel.IsOnRoad ? Math.Max(parcel.Width, parcel.Depth) / 2 + 8 : 0;
        float gate = parcel.Access.Along, start = Math.Clamp(gate - way * (before + RunUp), 2, road.Line.Length - 2);
        if (MathF.Abs(start - gate) < 50) return [];
        if (parcel.HasDrive)
        {
            List<Vector3> route = World.Network.Route(road.Line.At(start), parcel.At(0, 8));
            float end = Math.Min(parcel.Depth - 8, Inside);
            for (float deep = 10; deep < end && World.Lots.UseAt(parcel.At(0, deep)) != Lots.Use.Built; deep += 2)
                route.Add(parcel.At(0, deep).At(parcel.Level));
            return route;
        }
        // Along the road and, before a site, aside into its lay-by
        float aside = HasLongLayBy(parcel) ? parcel.Access.Distance - LayBy : 0;
        float last = parcel.IsOnRoad ? gate - way * before : gate + way * (parcel.Width / 2 - 4);
        float begin = gate - way * parcel.Width / 2;
        var along = new List<Vector3>();
        for (float at = start; (last - at) * way > 0; at += 2 * way)
        {
            float lane = Math.Clamp(road.SectionAt(at).Half - HalfWidth, 0, (road.KindAt(at).Lanes - 0.5f) * RoadKind.LaneWidth);
            float share = Math.Clamp((at - begin) * way / Swerve + 0.3f, 0, 1);
            along.Add(road.PlaceAt(at, way * (aside > 0 ? float.Lerp(lane, aside, share) : lane)));
        }
        return along;
    }
}

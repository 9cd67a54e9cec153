using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;

namespace Journeys;

// Work with earth, as missions ask for it.
public abstract partial class MissionJourney
{
    /// <summary>Digs where the mission's paint is, and loads the truck.</summary>
    /// <param name="seen">Called after each bucket with their number.</param>
    protected void DigUntil(Func<bool> isDone, KrMachine truck, int mostBuckets, Action<int>? seen = null) =>
        DigUntil(isDone, driver => driver.Load(truck), mostBuckets, seen);

    /// <summary>The same, and what is dug stays beside the hole.</summary>
    protected void DigUntil(Func<bool> isDone, Vector3 heap, int mostBuckets, Action<int>? seen = null) =>
        DigUntil(isDone, driver => driver.Drop(heap), mostBuckets, seen);

    private void DigUntil(Func<bool> isDone, Action<DiggerDriver> empty, int mostBuckets, Action<int>? seen)
    {
        SwitchTo(KrMachineState.Function1);
        var driver = new DiggerDriver(KrMachineManager.CurrentMachine!, Step);
        var tried = new List<Vector3>();
        for (int bucket = 1; !isDone(); bucket++)
        {
            KrConditionDigging hole = Task<KrConditionDigging>()!;
            Check(bucket <= mostBuckets, $"{mostBuckets} buckets are enough for the hole, not for {hole.Progress:0.00} of it");
            Vector3 place = HighestPart(hole, tried, driver.CanDig);
            if (place == default)
            {
                tried.Clear();
                place = HighestPart(hole, tried, driver.CanDig);
            }
            float before = hole.Progress;
            driver.Bite(place);
            float load = driver.FillState;
            if (Task<KrConditionDigging>()) empty(driver);
            bool hasHelped = load >= WorthIt && hole.Progress > before + Noticeable; // earth may only slide in from beside the hole
            if (!hasHelped) tried.Add(place);
            else if (tried.Count > LongestMemory) tried.RemoveAt(0);
            seen?.Invoke(bucket);
            Console.WriteLine($"bucket {bucket}: {load:0.00} full, hole {hole.Progress:0.00}, {Clock.Now:0} s");
        }
    }

    /// <summary>The share of a bucket below which one tries elsewhere next, and at least so many metres away.</summary>
    private const float WorthIt = 0.2f, Noticeable = 0.003f, Elsewhere = 0.7f;

    /// <summary>Places where there was nothing to dig that one still remembers after a good bucket.</summary>
    private const int LongestMemory = 2;

    /// <summary>Where most of the earth is still to be dug, as the marks on the ground show it.</summary>
    protected static Vector3 HighestPart(KrConditionTerrainBase hole, List<Vector3> tried, Func<Vector3, bool>? canDig = null)
    {
        const float Step = 0.25f, Round = 0.25f, Margin = 0.25f;
        Vector3[] marks = [.. hole.markerPoints];
        Vector3 middle = marks.Aggregate(Vector3.Add) / marks.Length;
        Vector3 best = default;
        float most = float.NegativeInfinity;
        for (float x = marks.Min(static mark => mark.X); x < marks.Max(static mark => mark.X); x += Step)
            for (float z = marks.Min(static mark => mark.Z); z < marks.Max(static mark => mark.Z); z += Step)
            {
                if (!KrMath.PointInPolygon(marks, new(x, 0, z))) continue;
                Vector3 place = hole.Transform.ToWorldPoint(new(x, 0, z));
                if (canDig is not null && !canDig(place)) continue;
                if (tried.Exists(other => Vector3.Distance(other, place) < Elsewhere)) continue;
                float height = LeftAt(place) + LeftAt(place + new Vector3(Round, 0, 0)) + LeftAt(place - new Vector3(Round, 0, 0))
                    + LeftAt(place + new Vector3(0, 0, Round)) + LeftAt(place - new Vector3(0, 0, Round));
                height -= Margin * Vector3.Distance(middle, new(x, 0, z)); // at the edge half of the bucket digs outside
                if (height <= most) continue;
                most = height;
                best = place;
            }
        return best;

        static float LeftAt(Vector3 place) =>
            KrTerrainManager.GetStaticTerrainAtWorldPosition(place, out KrTerrain? cell) ? cell.TopTerrain.HeightLeftAt(place) : 0;
    }

    private static float HeightAt(Vector3 place) => KrTerrainManager.GetTerrainHeightAtPosition(place);

    /// <summary>Comes along the roads to the bay of a gravel plant, and stops before it.</summary>
    protected void DriveToBay(string plant)
    {
        Vector3 tip = AllPlaces.Get(plant).Tip!.Value;
        Drive(static () => false, 300, Layout.Shared[plant].At(tip.X, tip.Z - 16));
    }

    /// <summary>Sells what is in the truck in the bay of a gravel plant, through which it drives.</summary>
    protected void SellLoad(string plant)
    {
        DriveToBay(plant);
        var tipper = new TipperDriver(KrMachineManager.CurrentMachine!, Step);
        Check(tipper.Tip(OnYard(plant, AllPlaces.Get(plant).Tip!.Value), Degrees(Layout.Shared[plant].Inwards)), "the load is sold");
    }

    /// <summary>Metres from a chute to where a truck has room to turn.</summary>
    private const float BeforeTheChutes = 20;

    /// <summary>Takes material from a chute of a gravel plant, coming from its bay, and goes back there.</summary>
    protected void FillUnder(string chute, string plant)
    {
        Parcel yard = Layout.Shared[plant];
        Vector3 seen = AllPlaces.Get(plant).Chutes.First(one => one.Label == chute).Mouth, mouth = OnYard(plant, seen);
        Vector3 tip = AllPlaces.Get(plant).Tip!.Value;
        float inwards = Degrees(yard.Inwards);
        var tipper = new TipperDriver(KrMachineManager.CurrentMachine!, Step);
        tipper.TurnTo(inwards); // in a wide bend it would run into the sign beside the bay
        Vector2 behindBay = yard.At(tip.X - 1, tip.Z + 16), beforeChutes = yard.At(seen.X + 30, seen.Z - 20);
        Follow(behindBay, beforeChutes, yard.At(seen.X + 10, seen.Z - 24), yard.At(seen.X + 1, seen.Z - 15));
        Check(tipper.Fill(mouth, inwards), $"the bed is full of {chute}, not {tipper.FillState:0.00}");
        tipper.Go(OnYard(plant, seen - BeforeTheChutes * Vector3.UnitZ), inwards); // straight back: posts stand on both sides
        tipper.TurnTo(inwards + 90);
        Follow(beforeChutes, behindBay, yard.At(tip.X, tip.Z - 16));
    }

    protected static float Degrees(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Y));

    protected static Vector3 OnYard(string place, Vector3 seenFromStreet)
    {
        Parcel yard = Layout.Shared[place];
        return yard.At(seenFromStreet.X, seenFromStreet.Z).At(yard.Level);
    }
}

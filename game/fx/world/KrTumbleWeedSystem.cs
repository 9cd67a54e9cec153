using Kr.MachineSystem;
using Kr.TrafficSystem;

namespace Kr.VisualFx;

/// <summary>Now and then lets a tumbleweed roll over the road behind the player, in the first two parts of the country.</summary>
public sealed class KrTumbleWeedSystem
{
    private const double SecondsBetweenTicks = 10;

    /// <summary>One tick in so many brings a tumbleweed.</summary>
    private const int Chance = 10;

    /// <summary>Metres round the camera, and above the road.</summary>
    private const float Nearest = 25, Farthest = 75, Drop = 3;

    private static readonly FastRandom rnd = new();

    public float windForce = 7, despawnRadius = 400;

    private readonly Stack<KrTumbleweed> cache = [];
    private double lastTick = -1;

    public KrTumbleWeedSystem(Template template, SceneObject parent, int maxActiveTumbleweeds = 5)
    {
        for (int i = 0; i < maxActiveTumbleweeds; i++) Push(template.Create(parent: parent).Get<KrTumbleweed>()!);
    }

    public List<KrTumbleweed> ActiveTumbleweeds { get; } = [];

    public bool HasCachedObjects => cache.Count > 0;

    /// <summary>Called in each frame; works now and then.</summary>
    public void Tick()
    {
        if (lastTick < 0) lastTick = Clock.Now;
        if (Clock.Now - lastTick <= SecondsBetweenTicks) return;
        lastTick = Clock.Now;
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!machine) return;
        bool spawns = rnd.Next(Chance) == 0 && KrLocationManager.Instance
            && KrLocationManager.Instance.GetCurrentStage() is KrEVOStage.EVO1 or KrEVOStage.EVO2;
        bool hasSpawned = false;
        for (int i = ActiveTumbleweeds.Count - 1; i >= 0; i--)
        {
            KrTumbleweed weed = ActiveTumbleweeds[i];
            weed.ApplyWindforce(GetRandomWindDirection(), windForce);
            if (weed.DistanceToPosition(machine.GetPositionBuffered()) <= despawnRadius) continue;
            if (!spawns || hasSpawned) Push(weed);
            else
            {
                SetToRandomPosition(weed);
                hasSpawned = true;
            }
        }
        if (spawns && !hasSpawned && HasCachedObjects) SetToRandomPosition(Pop());
    }

    /// <summary>Takes all of them out of the world.</summary>
    public void Clear()
    {
        foreach (KrTumbleweed weed in ActiveTumbleweeds.ToArray()) Push(weed);
        lastTick = -1;
    }

    public void Push(KrTumbleweed tumbleweed)
    {
        cache.Push(tumbleweed);
        ActiveTumbleweeds.Remove(tumbleweed);
        tumbleweed.Reset();
    }

    public KrTumbleweed? Pop()
    {
        if (!cache.TryPop(out KrTumbleweed? tumbleweed)) return null;
        ActiveTumbleweeds.Add(tumbleweed);
        return tumbleweed;
    }

    /// <summary>Roughly the way of the wind; what would go into the ground bounces off it.</summary>
    public static Vector3 GetRandomWindDirection()
    {
        Quaternion turn = Turn.Euler(rnd.Between(-90, 90), rnd.Between(-90, 90), rnd.Between(-90, 90));
        Vector3 way = Vector3.Transform(KrVisualFxSystem.Instance.wind.WindVector, turn);
        return way.Y < 0 ? way with { Y = -0.3f * way.Y } : way;
    }

    public void SetToRandomPosition(KrTumbleweed? tumbleweed)
    {
        if (!tumbleweed)
        {
            Log.Error("TumbleWeed is null");
            return;
        }
        Vector3 road = KrTrafficSystemManager.GetRandomPositionBehindCamera(Nearest, Farthest);
        if (road == Vector3.Zero)
        {
            Push(tumbleweed);
            return;
        }
        tumbleweed.SetObject(road + new Vector3(0, Drop, 0));
        tumbleweed.InitialVelocity(GetRandomWindDirection(), windForce);
    }
}

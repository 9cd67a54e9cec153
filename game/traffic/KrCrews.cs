using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.TrafficSystem;

/// <summary>People who have something to do in yards or on markets: always the same few, at the place nearest to the camera.</summary>
public sealed class KrCrews
{
    /// <summary>Metres from the camera within which a yard has people, and by which another has to be nearer to get them.</summary>
    private const float Reach = 130, Nearer = 25;

    private readonly KrPath[][] yards;
    private readonly List<KrAgent> people;
    private readonly bool isDayOnly;
    private readonly bool[] open;
    private readonly FastRandom chance = new();
    private KrPath[] errands = [];

    /// <param name="yards">For each yard the ways that its people go, one each.</param>
    /// <param name="isDayOnly">They go home at night.</param>
    public KrCrews(KrPath[][] yards, List<KrAgent> people, bool isDayOnly = false)
    {
        (this.yards, this.people, this.isDayOnly) = (yards, people, isDayOnly);
        open = new bool[yards.SelectMany(static yard => yard).Select(static path => path.points.Length).DefaultIfEmpty().Max()];
    }

    public int AtWork => Math.Min(errands.Length, people.Count);

    private bool IsClosed => isDayOnly && KrVisualFxSystem.Instance
        && KrVisualFxSystem.Instance.IsDayOrNight == KrVisualFxSystem.DayOrNight.Night;

    internal void OnUpdate(float time)
    {
        bool isClosed = IsClosed;
        if (isClosed) GoHome();
        KrPath[] nearest = isClosed ? [] : FindNearest();
        if (nearest != errands && Distance(nearest) < Distance(errands) - Nearer) Begin(nearest);
        else if (Distance(errands) > Reach + Nearer) Leave();
        for (int i = 0; i < AtWork; i++) people[i].Move(time, KrMachineManager.CurrentMachine, open);
    }

    internal void Leave()
    {
        for (int i = 0; i < AtWork; i++) people[i].Object.SetActive(false);
        errands = [];
    }

    /// <summary>Each of them when nobody looks.</summary>
    private void GoHome()
    {
        bool isAnyoneLeft = false;
        for (int i = 0; i < AtWork; i++)
        {
            if (!people[i].Object.ActiveSelf) continue;
            if (KrTrafficSystemManager.IsSeen(people[i].Transform.Position)) isAnyoneLeft = true;
            else people[i].Object.SetActive(false);
        }
        if (!isAnyoneLeft) errands = [];
    }

    private void Begin(KrPath[] yard)
    {
        Leave();
        errands = yard;
        for (int i = 0; i < AtWork; i++) people[i].Begin(yard[i], chance.Next(yard[i].points.Length), chance);
    }

    /// <summary>Gives an empty yard where none is within reach.</summary>
    private KrPath[] FindNearest()
    {
        KrPath[] nearest = [];
        foreach (KrPath[] yard in yards)
            if (Distance(yard) < Math.Min(Reach, Distance(nearest))) nearest = yard;
        return nearest;
    }

    private static float Distance(KrPath[] yard) =>
        yard.Length > 0 ? KrUtil.Distance2d(KrCameraManager.CameraPositionBuffered, yard[0].points[0]) : float.MaxValue;
}

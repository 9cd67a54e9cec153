using Kr.MachineSystem;

namespace Kr.TrafficSystem;

/// <summary>The people who work in yards: always the same few, who are in the yard that is nearest to the camera.</summary>
public sealed class KrCrews
{
    /// <summary>Metres from the camera within which a yard has people, and by which another has to be nearer to get them.</summary>
    private const float REACH = 130, NEARER = 25;

    private readonly KrPath[][] yards;
    private readonly List<KrAgent> people;
    private readonly bool[] open;
    private readonly FastRandom chance = new();
    private KrPath[] errands = [];

    /// <param name="yards">For each yard the ways that its people go, one each.</param>
    public KrCrews(KrPath[][] yards, List<KrAgent> people)
    {
        (this.yards, this.people) = (yards, people);
        open = new bool[yards.SelectMany(static yard => yard).Select(static path => path.points.Length).DefaultIfEmpty().Max()];
    }

    public int AtWork => Math.Min(errands.Length, people.Count);

    internal void OnUpdate(float time)
    {
        KrPath[] nearest = FindNearest();
        if (nearest != errands && Distance(nearest) < Distance(errands) - NEARER) Begin(nearest);
        else if (Distance(errands) > REACH + NEARER) Leave();
        for (int i = 0; i < AtWork; i++) people[i].Move(time, KrMachineManager.CurrentMachine, open);
    }

    internal void Leave()
    {
        for (int i = 0; i < AtWork; i++) people[i].Object.SetActive(false);
        errands = [];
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
            if (Distance(yard) < Math.Min(REACH, Distance(nearest))) nearest = yard;
        return nearest;
    }

    private static float Distance(KrPath[] yard) =>
        yard.Length > 0 ? KrUtil.Distance2d(KrCameraManager.CameraPositionBuffered, yard[0].points[0]) : float.MaxValue;
}

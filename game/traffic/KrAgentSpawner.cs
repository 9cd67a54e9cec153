using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.TrafficSystem;

/// <summary>Brings people into the streets of a stage: many by day, few at night, and only near the camera.</summary>
public sealed class KrAgentSpawner
{
    private const float Nearest = 12, Farthest = 110; // metres from the camera at which people begin
    private const float GivenUp = 130; // from so far on, those are given up whom nobody sees
    private const float OutOfSight = 220; // and from here on, all

    /// <summary>Metres within which people are about where the view has leapt to: most of them are seen then.</summary>
    private const float AfterLeap = 70;

    /// <summary>Metres at which nobody notices that somebody begins to walk, and width of the ring in which they do.</summary>
    private const float TinyFrom = 140, FarRing = 40;

    /// <summary>Metres within which people are heard as a crowd.</summary>
    private const float CloseRange = 40;

    private const float SearchPause = 0.5f;

    /// <summary>People who keep the streets alive on a slow computer.</summary>
    private const int Few = 12;

    private const int FirstAttempts = 300, HiddenAttempts = 20;

    private readonly HashSet<Bounds> blockers = [];
    private readonly KrPath[] paths = [];
    private readonly List<KrAgent> agents = [];
    private readonly List<int> nearPoints = [];
    private readonly FastRandom chance = new();
    private readonly KrKDTree? tree;
    private List<KrAgent> idle = [];
    private double nextSearch;
    private bool looksFar;
    private int nextAgent;
    private bool isActive, isNight;

    /// <summary>People at night, and by day.</summary>
    public int minPopulation = 8, maxPopulation = 60;

    /// <summary>The points of all ways, and whether people keep away from them.</summary>
    public Vector3[] pathPoints = [];
    public bool[] isPathPointBlocked = [];

    public KrAgentSpawner() { }

    public KrAgentSpawner(KrPath[] paths)
    {
        this.paths = paths;
        int count = 0;
        foreach (KrPath path in paths)
        {
            path.firstPoint = count;
            count += path.points.Length;
        }
        pathPoints = [.. paths.SelectMany(static path => path.points)];
        isPathPointBlocked = new bool[count];
        if (count > 0) tree = KrKDTree.makeFromPoints(pathPoints);
    }

    /// <summary>People near the camera.</summary>
    public int InCloseRangeCount { get; private set; }

    private int Wanted
    {
        get
        {
            int wanted = isNight ? minPopulation : maxPopulation;
            return KrQualitySettings.CurrentSettings == KrQualitySettings.KrGraphicSettings.Low ? Math.Min(wanted, Few) : wanted;
        }
    }

    public int GetAgentCount() => agents.Count;

    /// <summary>People go round a construction site from now on.</summary>
    public void AddConstructionSiteBounds(Bounds bounds)
    {
        if (blockers.Add(bounds)) FindBlockedPoints();
    }

    /// <summary>The site is done or given up.</summary>
    public void RemoveConstructionSiteBounds(Bounds bounds)
    {
        if (blockers.Remove(bounds)) FindBlockedPoints();
    }

    private void FindBlockedPoints()
    {
        Array.Resize(ref isPathPointBlocked, pathPoints.Length);
        for (int i = 0; i < pathPoints.Length; i++)
        {
            Vector3 point = pathPoints[i];
            isPathPointBlocked[i] = blockers.Any(bounds => bounds.Contains(point));
        }
    }

    internal void Use(List<KrAgent> people) => idle = people;

    internal void SetActive(bool value)
    {
        if (isActive == value) return;
        isActive = value;
        if (!value)
        {
            Stop();
            return;
        }
        if (KrVisualFxSystem.Instance)
        {
            KrVisualFxSystem.Instance.RegisterForDaytimeChange(OnDaytimeChange);
            OnDaytimeChange(KrVisualFxSystem.Instance.IsDayOrNight);
        }
        else OnDaytimeChange(KrVisualFxSystem.DayOrNight.Day);
        Resettle();
    }

    internal void Stop()
    {
        isActive = false;
        InCloseRangeCount = 0;
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.UnRegisterFromDaytimeChange(OnDaytimeChange);
        while (agents.Count > 0) Store(agents.Count - 1);
    }

    internal void OnUpdate(float time)
    {
        if (!isActive) return;
        KrMachine? machine = KrMachineManager.CurrentMachine;
        int close = 0;
        foreach (KrAgent agent in agents)
        {
            agent.Move(time, machine, isPathPointBlocked);
            if (KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, agent.Transform.Position, CloseRange)) close++;
        }
        InCloseRangeCount = close;
        if (KrCameraManager.HasLeapt) Resettle();
        CheckNext();
        Add(KrAdministration.GameLoading ? HiddenAttempts : 1);
    }

    private void OnDaytimeChange(KrVisualFxSystem.DayOrNight time) => isNight = time == KrVisualFxSystem.DayOrNight.Night;

    private void CheckNext()
    {
        if (agents.Count == 0) return;
        nextAgent = (nextAgent + 1) % agents.Count;
        Vector3 place = agents[nextAgent].Transform.Position;
        bool isNeeded = KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, place, GivenUp) && agents.Count <= Wanted;
        if (isNeeded) return;
        bool isFar = !KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, place, OutOfSight);
        if (isFar || !KrTrafficSystemManager.IsSeen(place)) Store(nextAgent);
    }

    private void Store(int index)
    {
        KrAgent agent = agents[index];
        agent.Object.SetActive(false);
        agents.RemoveAtBySwap(index);
        idle.Add(agent);
    }

    /// <summary>The view has leapt: the people of the old streets make room, and the new ones are full at once.</summary>
    private void Resettle()
    {
        for (int i = agents.Count - 1; i >= 0; i--)
            if (!KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, agents[i].Transform.Position, GivenUp)) Store(i);
        nextSearch = 0;
        looksFar = true; // the next search is the one near the player
        Add(FirstAttempts);
    }

    private void Add(int attempts)
    {
        for (; attempts > 0 && agents.Count < Wanted && idle.Count > 0 && tree is not null; attempts--)
        {
            if (Clock.Now >= nextSearch || nearPoints.Count == 0 && attempts > 1) Search(tree);
            if (nearPoints.Count == 0) return;
            int point = nearPoints[chance.Next(nearPoints.Count)];
            if (isPathPointBlocked[point] || KrTrafficSystemManager.IsSeen(pathPoints[point]) != looksFar) continue;
            int path = FindPath(point);
            KrAgent agent = idle[chance.Next(idle.Count)];
            idle.RemoveBySwap(agent);
            agents.Add(agent);
            agent.Begin(paths[path], point - paths[path].firstPoint, chance);
        }
    }

    /// <summary>
    /// By turns round the corners near the player, and far ahead in the street that he looks along: otherwise he would only ever drive
    /// through empty ones.
    /// </summary>
    private void Search(KrKDTree points)
    {
        nextSearch = Clock.Now + SearchPause;
        looksFar = !looksFar && !KrAdministration.GameLoading && !KrCameraManager.HasLeapt;
        nearPoints.Clear();
        points.FindNearestBetweenRadius(KrCameraManager.CameraPositionBuffered, looksFar ? TinyFrom : Nearest,
            looksFar ? TinyFrom + FarRing : KrCameraManager.HasLeapt ? AfterLeap : Farthest, nearPoints);
    }

    /// <summary>The paths stand in the order of their points.</summary>
    private int FindPath(int point)
    {
        int low = 0;
        int high = paths.Length - 1;
        while (low < high)
        {
            int middle = (low + high + 1) / 2;
            if (paths[middle].firstPoint <= point) low = middle;
            else high = middle - 1;
        }
        return low;
    }
}

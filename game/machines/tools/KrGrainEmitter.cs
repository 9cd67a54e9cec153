namespace Kr.MachineSystem;

/// <summary>
/// Lets unseen grains fall out of an outlet, along its forward axis and then down, and tells where they hit something. Each carries a
/// portion of the material that is unloaded.
/// </summary>
public sealed class KrGrainEmitter : Component, IFrameHook
{
    private record struct Grain(Vector3 At, Vector3 Speed, float Age);

    private static readonly FastRandom rnd = new();

    /// <summary>Grains a second.</summary>
    public float rate = 10;

    /// <summary>Metres per second with which they leave.</summary>
    public float startSpeed = 0.5f;

    /// <summary>Share of gravity that acts on the grains; 1 falls like a stone.</summary>
    public float gravityModifier = 1;

    /// <summary>Seconds after which a grain that hits nothing is forgotten.</summary>
    public float lifetime = 4;

    /// <summary>Grains begin anywhere in a box of this size round the outlet.</summary>
    public Vector3 box;

    /// <summary>Metres above the outlet at which they begin: the end of a hose may lie in what it has poured.</summary>
    public float lift;

    /// <summary>Layers that the grains can hit.</summary>
    public int collidesWith = Physics.AllLayers;

    /// <summary>Whether new grains come. Those in the air fall on in any case.</summary>
    public bool emits;

    /// <summary>Told of each thing that was hit in a frame, with the places.</summary>
    public Action<SceneObject, List<Vector3>>? onHit;

    private readonly List<Grain> falling = [];
    private readonly List<(Collider Target, Vector3 At)> hits = [];
    private readonly List<Vector3> places = [];
    private float owed;

    public void OnFrame()
    {
        float time = Clock.Delta;
        if (time <= 0) return;
        Emit(time);
        Vector3 pull = Physics.Gravity * gravityModifier * time;
        for (int i = falling.Count - 1; i >= 0; i--)
        {
            Grain grain = falling[i];
            Vector3 speed = grain.Speed + pull, way = speed * time;
            bool hasHit = Physics.Raycast(grain.At, way, out RayHit hit, way.Length(), collidesWith, TriggerQuery.Ignore);
            if (hasHit) hits.Add((hit.Collider, hit.Point));
            if (!hasHit && grain.Age < lifetime) falling[i] = new(grain.At + way, speed, grain.Age + time);
            else falling.RemoveAt(i);
        }
        while (hits.Count > 0) Tell(hits[^1].Target);
    }

    private void Emit(float time)
    {
        if (!emits)
        {
            owed = 0;
            return;
        }
        for (owed += rate * time; owed >= 1; owed--)
        {
            Vector3 start = box * new Vector3(Any(), Any(), Any());
            falling.Add(new(Transform.ToWorldPoint(start) + new Vector3(0, lift, 0), Transform.Forward * startSpeed, 0));
        }
    }

    private static float Any() => (float)rnd.NextDouble() - 0.5f;

    /// <summary>All hits of one thing in this frame together.</summary>
    private void Tell(Collider target)
    {
        places.Clear();
        for (int i = hits.Count - 1; i >= 0; i--)
        {
            if (hits[i].Target != target) continue;
            places.Add(hits[i].At);
            hits.RemoveAt(i);
        }
        if (target) onHit?.Invoke(target.Object, places);
    }
}

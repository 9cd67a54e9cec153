namespace Kr.TrafficSystem;

/// <summary>The people on the pavements.</summary>
public static class KrAgentManager
{
    private static readonly Dictionary<KrEVOStage, KrAgentSpawner> spawners = [];

    /// <summary>Who brings people into the streets of a stage; nobody may.</summary>
    public static KrAgentSpawner? GetSpawner(KrEVOStage stage) => spawners.GetValueOrDefault(stage);

    public static void Register(KrEVOStage stage, KrAgentSpawner spawner) => spawners[stage] = spawner;

    public static void Unregister(KrEVOStage stage) => spawners.Remove(stage);
}

using System.Collections;
using Kr.Events;

namespace Kr.TrafficSystem;

/// <summary>The people on the pavements, in the part of the country where the player is.</summary>
public sealed class KrAgentManager : KrManager<KrAgentManager>, IKrLoadingPart
{
    private const int MostPeople = 200;

    /// <summary>The people who can be in the streets, each once. Content names them.</summary>
    public Func<IReadOnlyList<Template>> agentTemplates = static () => [];

    /// <summary>Knows the pavements of a stage, and how many people are about; null where there are none.</summary>
    public Func<KrEVOStage, KrAgentSpawner?> makeSpawner = static _ => null;

    /// <summary>The people of yards and markets; none where there are no such places.</summary>
    public Func<SceneObject?, KrCrews[]> makeCrews = static _ => [];

    public KrAgentSpawner? agentSpawnerEVOI, agentSpawnerEVOII, agentSpawnerEVOIII;

    private readonly List<KrAgent> idle = [];
    private KrCrews[]? crews;
    private SceneObject? parent;
    private KrEVOStage activeStage;

    /// <summary>People are about, if the player wants them.</summary>
    public static bool isActive { get; private set; } = true;

    /// <summary>Carries all people.</summary>
    [AliveOrNull] public static SceneObject? MasterParent => Instance ? Instance.parent.OrNull() : null;

    /// <summary>Who brings people into the streets where the player is; nobody may.</summary>
    public static KrAgentSpawner? ActiveSpawner => Instance ? GetSpawner(Instance.activeStage) : null;

    private KrAgentSpawner?[] Spawners => [agentSpawnerEVOI, agentSpawnerEVOII, agentSpawnerEVOIII];

    /// <summary>Who brings people into the streets of a stage; nobody may.</summary>
    public static KrAgentSpawner? GetSpawner(KrEVOStage stage)
    {
        if (!Instance) return null;
        return stage switch
        {
            KrEVOStage.EVO1 => Instance.agentSpawnerEVOI,
            KrEVOStage.EVO2 => Instance.agentSpawnerEVOII,
            KrEVOStage.EVO3 => Instance.agentSpawnerEVOIII,
            _ => null,
        };
    }

    public static void SetPedestriansActive(bool value)
    {
        if (isActive == value) return;
        isActive = value;
        if (!Instance) return;
        foreach (KrAgentSpawner? spawner in Instance.Spawners) spawner?.SetActive(value && spawner == ActiveSpawner);
        if (!value) Instance.DismissCrews();
    }

    /// <summary>Lets more or fewer people come in all stages; false when there are no pavements.</summary>
    public static bool SetSpawnerLimits(int adjustment)
    {
        bool hasAny = false;
        foreach (KrAgentSpawner? spawner in Instance ? Instance.Spawners : [])
        {
            if (spawner is null) continue;
            hasAny = true;
            spawner.minPopulation = Math.Clamp(spawner.minPopulation + adjustment, 0, MostPeople);
            spawner.maxPopulation = Math.Clamp(spawner.maxPopulation + adjustment, 0, MostPeople);
        }
        return hasAny;
    }

    public override IEnumerator Init()
    {
        parent = new SceneObject("People", Object);
        yield return null;
    }

    public override IEnumerator Stop()
    {
        KrEvents.EvoStageTriggered -= OnEvoStageTriggered;
        foreach (KrAgentSpawner? spawner in Spawners) spawner?.Stop();
        DismissCrews();
        agentSpawnerEVOI = null;
        agentSpawnerEVOII = null;
        agentSpawnerEVOIII = null;
        activeStage = KrEVOStage.None;
        yield return null;
    }

    /// <summary>The sites tell the spawners where they lie before the game begins.</summary>
    void IKrLoadingPart.OnSceneStands()
    {
        if (KrAdministration.IsOnTestTrack) return;
        agentSpawnerEVOI = makeSpawner(KrEVOStage.EVO1);
        agentSpawnerEVOII = makeSpawner(KrEVOStage.EVO2);
        agentSpawnerEVOIII = makeSpawner(KrEVOStage.EVO3);
    }

    void IKrLoadingPart.OnBegin()
    {
        if (Array.TrueForAll(Spawners, static spawner => spawner is null)) return;
        if (idle.Count == 0) Fill();
        crews ??= makeCrews(parent);
        RegisterForUpdateEvent(OnUpdate);
        KrEvents.EvoStageTriggered += OnEvoStageTriggered;
        Enter(KrLocationManager.Instance ? KrLocationManager.Instance.GetCurrentStage() : KrEVOStage.None);
    }

    private void Fill()
    {
        foreach (Template template in agentTemplates())
            if (template.Create(parent: parent).Get<KrAgent>() is { } agent)
            {
                agent.Object.SetActive(false);
                idle.Add(agent);
            }
    }

    private void OnEvoStageTriggered(KrEvoTriggerArgs args)
    {
        if (args.isEnter && args.isCurrentMachine) Enter(args.evoStage);
    }

    private void Enter(KrEVOStage stage)
    {
        if (stage == activeStage) return;
        ActiveSpawner?.SetActive(false);
        activeStage = stage;
        ActiveSpawner?.Use(idle);
        ActiveSpawner?.SetActive(isActive);
    }

    private void OnUpdate()
    {
        if (KrAdministration.MapActive || KrAdministration.GamePaused) return;
        ActiveSpawner?.OnUpdate(Clock.Delta);
        if (!isActive || crews is null) return;
        foreach (KrCrews crew in crews) crew.OnUpdate(Clock.Delta);
    }

    private void DismissCrews()
    {
        foreach (KrCrews crew in crews ?? []) crew.Leave();
    }
}

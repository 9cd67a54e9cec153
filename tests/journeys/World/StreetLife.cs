using Kr;
using Kr.Content;
using Kr.Events;
using Kr.MachineSystem;
using Kr.TrafficSystem;

namespace Journeys;

/// <summary>Cars, people and birds alone, on roads without a world round them.</summary>
internal static class StreetLife
{
    public static void Build(params Type[] others)
    {
        AllModels.Register();
        MainScene.Build([typeof(KrLayerManager), typeof(KrInputManager), typeof(KrCameraManager), typeof(KrTrafficSystemManager),
            typeof(KrAgentManager), .. others]);
    }

    /// <summary>The player has come into a stage.</summary>
    public static void Start(KrEVOStage stage)
    {
        KrAdministration.GameStarted = true;
        KrQualitySettings.ChangeQuality(KrQualitySettings.KrGraphicSettings.High); // on the lowest only a few people come
        KrTrafficSystemManager.DisableTrafficSystem(false);
        KrAgentManager.SetPedestriansActive(true);
        IKrLoadingPart people = KrAgentManager.Instance;
        people.OnSceneStands();
        people.OnBegin();
        KrEvents.EvoStageTriggered.Fire(null, new KrEvoTriggerArgs(stage, true, KrMachine.MachineID.Undefined));
    }
}

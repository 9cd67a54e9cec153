using Kr.MachineSystem;
using Kr.Mission;

namespace Kr;

/// <summary>What a single mission needs and no other.</summary>
public static class KrMissionSpecialCases
{
    private const KrMachine.MachineID FirstTruck = KrMachine.MachineID.DROVIK_VS_D31_DumperCrane,
        FirstDigger = KrMachine.MachineID.Ostrin_B43_Backhoe;

    public static void Initialize()
    {
        KrEvents.SubmissionStateChanged -= OnSubmissionStateChanged;
        KrEvents.SubmissionStateChanged += OnSubmissionStateChanged;
    }

    /// <summary>
    /// In the second mission the player buys a digger. Whoever begins that anew sits in the truck again, and the digger is sold.
    /// </summary>
    public static void OnSubmissionStateChanged(KrSubmissionStateChangeArgs args)
    {
        KrSubmission submission = args.submission;
        bool isBegun = args.oldState == KrSubmissionState.Inactive && args.newState == KrSubmissionState.Active;
        if (!isBegun || !submission.RestartSubmissionRunning) return;
        if (submission.MissionID != KrMissionManager.START_TUTORIAL_02_ID || submission.SubmissionIndex != 0) return;
        Log.Info("[MissionSpecialCase]: EVOI_GameStart_25x25_02 - Submission 0 - Special Case.");
        KrMachineManager machines = KrMachineManager.Instance;
        if (!BringHome(machines.GetMachineData(FirstTruck))) return;
        machines.SwitchMachine(machines.GetMachine(FirstTruck)!, skipExitCheck: true, skipLoadingscreen: true, null);
        machines.UnloadMachine(FirstDigger, MachineUnloadMode.Sell, out _, KrMachine.UnloadTime.Instant);
    }

    /// <summary>False when the player has sold the truck; then the digger stays.</summary>
    private static bool BringHome(KrMachine.MachineData truck)
    {
        string home = KrLocationManager.GetHomebaseID(KrEVOStage.EVO1);
        if (truck.machineExistence == KrMachineExistence.Stored)
            return KrMachineManager.Instance.SpawnStoredMachine(truck.machineID, home, overrideMaxMachineCounter: true, instant: true);
        if (!truck.IsInstantiated || !truck.machineInstance || KrLocationManager.Instance.GetLocation(home) is not { } homebase)
            return false;
        truck.machineInstance.SetToLocation(homebase, includeGlobalPoints: true, calcDeliveryCost: false, SetObjectParams.ResetStore,
            instant: false);
        return true;
    }
}

/*
 * Holds the game's shared event objects as static fields, so that sender and receiver need to know
 * only this class and not each other. The type argument of each field fixes which args object
 * travels with the event, and the text passed to the constructor names it. Several events report
 * both directions of a change through one field, so a receiver has to read the args to learn which
 * one happened. The objects are created once and shared by the whole process.
 */
namespace Kr.Events;

/// <summary>Every event of the game.</summary>
public static class KrEvents
{
    public static KrEvent<KrGameStartedArgs> GameStarted = new("Game Started");
    /// <summary>
    /// Pausing and resuming both come through here; gamePaused in the args tells them apart.
    /// </summary>
    public static KrEvent<KrGamePausedArgs> GamePaused = new("Game un-/paused");
    /// <summary>
    /// One event for the loading screen going up and coming down, told apart by gameLoading.
    /// </summary>
    public static KrEvent<KrGameLoadingArgs> GameLoading = new("Loading screen de-/activated");
    public static KrEvent<KrMapToggleArgs> MapToggle = new("Map Open/Close");
    public static KrEvent<KrPlayerLevelUpArgs> LevelUp = new("Level Up");
    public static KrEvent<KrEvoBarrierRemovedArgs> EvoBarrierRemoved = new("Evo Barrier Removed");
    public static KrEvent<KrEvoStageUnlockedArgs> EvoStageUnlocked = new("Evo Stage Unlocked");
    /// <summary>
    /// A machine changes its own state here, while MachineSwitched reports a change from one
    /// machine to another.
    /// </summary>
    public static KrEvent<KrMachineModeSwitchedArgs> MachineModeSwitched = new("MachineMode Switched");
    public static KrEvent<KrMachineSwitchedArgs> MachineSwitched = new("Machine Switched");
    public static KrEvent<KrMachineConnectedArgs> MachineConnected = new("Machine Connected");
    public static KrEvent<KrMachineTransportArgs> TransportMachine = new("Machine Transport");
    public static KrEvent<KrMachineInteriorCameraArgs> MachineInteriorCameraActivated = new("Machine Interior Activated");
    /// <summary>
    /// Uses the plain KrEventArgs, so the event itself is the whole message.
    /// </summary>
    public static KrEvent<KrEventArgs> EcoCycleEnded = new("EcoCycle ended");
    public static KrEvent<KrMachineLocationToggleArgs> MachineLocationToggle = new("Machine-Location Toggle");
    public static KrEvent<KrLocationDiscoveredArgs> LocationDiscovered = new("Location Discovered");
    public static KrEvent<KrNavigationArgs> NavigationStarted = new("Navigation Started");
    public static KrEvent<KrCargoLocationToggleArgs> CargoLocationToggle = new("Cargo-Location Toggle");
    /// <summary>
    /// Shares its args type with DrillingPipeConnected; a handler used for both can't tell from the
    /// args type which event it got.
    /// </summary>
    public static KrEvent<KrCargoConnectedArgs> CargoConnected = new("Cargo Connected");
    public static KrEvent<KrCargoStoredArgs> CargoStored = new("Cargo Stored");
    public static KrEvent<KrCargoConnectedArgs> DrillingPipeConnected = new("Drilling Pipe Connected");
    /// <summary>
    /// Missions, submissions and conditions each have their own event, and all three carry the old
    /// and the new state.
    /// </summary>
    public static KrEvent<KrMissionStateChangeArgs> MissionStateChanged = new("Mission State Changed");
    public static KrEvent<KrSubmissionStateChangeArgs> SubmissionStateChanged = new("Submission State Changed");
    public static KrEvent<KrMissionConditionStateChangeArgs> ConditionStateChanged = new("Condition State Changed");
    public static KrEvent<KrMissionGeneratedArgs> MissionsGenerated = new("Missions Generated");
    public static KrEvent<KrLanguageChangedArgs> LanguageChanged = new("Language Changed");
    public static KrEvent<KrInAppProductsReceivedArgs> InAppProductsReceived = new("IAP Products Received");
    public static KrEvent<KrInAppTransactionDidFinishArgs> InAppTransactionFinished = new("IAP Transaction finished");
    public static KrEvent<KrCloudSyncFinishedArgs> CloudSyncFinished = new("Cloud Sync Finished");
    public static KrEvent<KrCloudSyncAllActiveArgs> CloudSyncAllActive = new("Cloud Sync All Active");
    public static KrEvent<KrCloudSaveInProgressArgs> CloudSaveInProgress = new("Cloud Save In Progress");
    [Unused] public static KrEvent<KrCloudConflictOccurredArgs> CloudConflictOccurred = new("Cloud Conflict Occurred");
    /// <summary>
    /// One event for many windows and menus; eventType in the args says which was opened, closed or
    /// used.
    /// </summary>
    public static KrEvent<KrUIEventArgs> UIEvent = new("UI Event");
    public static KrEvent<KrContextMenuArgs> ContextMenu = new("Context Menu Item selected");
    public static KrEvent<KrDeviceOrientationChangedArgs> DeviceOrientationChanged = new("Device Orientation Changed");
    public static KrEvent<KrEventArgs> UIScalingChanged = new("UI Scaling Changed");
    public static KrEvent<KrEventArgs> PushNotificationMessageReceived = new("Push Notification Message");
    public static KrEvent<KrLongPressArgs> LongPressChanged = new("LongPressGesture Changed State");
    public static KrEvent<KrEvoTriggerArgs> EvoStageTriggered = new("EVO Stage Triggered");
    public static KrEvent<KrAchievementUnlockedArgs> AchievementUnlocked = new("Achievement Unlocked");
    public static KrEvent<KrNativeMemoryWarningArgs> ReceivedMemoryWarning = new("Received MemoryWarning");
    public static KrEvent<KrInputModeChangedArgs> InputModeChanged = new("Input Mode Changed");
    public static KrEvent<KrEventArgs> LiveValuesChanged = new("Live Values Changed");
    public static KrEvent<KrAtmoStartedArgs> AtmosSequenceStarted = new("Atmo Sequence Started");
}

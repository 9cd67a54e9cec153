/*
 * Waits until navigation to a matching location is started. InitCondition succeeds at once if the
 * minimap already has such a target; otherwise it subscribes to NavigationStarted and marks the
 * matching locations as asked for. The event sets triggered, which CheckCondition reports as 1,
 * and Release takes back the subscription and the marks.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to have the way to a kind of location shown.</summary>
public sealed class KrConditionStartNavigation : KrMissionCondition
{
    public KrLocationType locationType;

    /// <summary>None for any.</summary>
    public KrEVOStage evoStage;

    /// <summary>
    /// While initialized is set, the subscription and the marks exist. After an early success in
    /// InitCondition it stays false, and Release has nothing to undo.
    /// </summary>
    private bool triggered, initialized;

    public override string InfoText => locationType.ToString();

    public override Type MetaDataType => typeof(KrConditionStartNavigationMetaData);

    protected override KrText HeaderText => KrText.CheckPoint;

    protected override KrText DescriptionText => KrText.startNavigationToLocation;

    public override void ShowDescription() => ShowDescriptionWindow();

    public override string GetSpecificDescription() => CreateDescription(locationType, evoStage);

    private static string CreateDescription(KrLocationType type, KrEVOStage stage) =>
        KrText.startNavigationToLocation.Translate(KrUIHelper.GetColoredLocationName(type, stage));

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionStartNavigationMetaData)metaData;
        // The record builds its text from these copies, through the same CreateDescription as the
        // condition.
        record.locationType = locationType;
        record.evoStage = evoStage;
    }

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        triggered = false;
        if (KrUIHUDController.Instance is { } hud && hud.minimap.TargetLocation is { } target
            && target.Equals(locationType, evoStage))
            return true;
        KrEvents.NavigationStarted += OnNavigationStarted;
        initialized = true;
        AskFor(true);
        return false;
    }

    /// <summary>
    /// Goes by the present locationType and evoStage, which must stay the same between the two
    /// calls, or marks would be left behind.
    /// </summary>
    private void AskFor(bool isAskedFor)
    {
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values)
            if (location.Equals(locationType, evoStage)) location.IsAskedFor = isAskedFor;
    }

    /// <summary>
    /// Starting another way later doesn't take back an earlier match.
    /// </summary>
    private void OnNavigationStarted(KrNavigationArgs args) => triggered |= args.location.Equals(locationType, evoStage);

    public override float CheckCondition() => triggered ? 1 : 0;

    /// <summary>
    /// The subscription stays, so a navigation started after the reset counts again.
    /// </summary>
    public override void OnResetCondition() => triggered = false;

    protected override void Release()
    {
        if (!initialized) return;
        initialized = false;
        KrEvents.NavigationStarted -= OnNavigationStarted;
        AskFor(false);
    }

    public sealed class KrConditionStartNavigationMetaData : KrMissionConditionMetaData
    {
        public KrLocationType locationType;
        public KrEVOStage evoStage;

        public override string GetSpecificDescription() => CreateDescription(locationType, evoStage);

        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref locationType);
            fields.Of(ref evoStage);
            base.Fields(fields);
        }
    }
}

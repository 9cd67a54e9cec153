/*
 * Puts the machine trigger condition into words and shows the player where the machine is wanted.
 * The live condition and its record both write their text through the static CreateDescription, so
 * the wording can't drift apart. UpdateMetaData copies the live values into the record, and the
 * record's Fields method passes them to the field handler. ShowDescription hands on
 * DoDescriptionAction, which adds the picture: it turns the camera and highlights a machine at the
 * target pose.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

public sealed partial class KrConditionMachineTrigger
{
    /// <summary>
    /// The greatest distance between camera and target at which the ghost is still shown; exactly
    /// 100 still counts.
    /// </summary>
    private const float Sight = 100;

    public override void ShowDescription() => ShowWithWay(DescriptionHeader, GetDescription(), DoDescriptionAction, KrText.okay);

    public override void NavigateToLocation()
    {
        if (location is not null) KrUIManager.ShowNavigationIndicator(location, showMessage: false);
    }

    /// <summary>Shows the machine as a ghost where it is wanted, if the player is near enough to see it.</summary>
    public override void DoDescriptionAction()
    {
        // A ghost makes sense only where a machine is to arrive. Leaving an area has no target
        // pose to show, and without a camera the distance below can't be measured.
        if (triggerDirection != TriggerDirection.Enter || fulfillPosition.IsNull() || !KrCameraManager.CurrentCamera)
            return;
        KrPoint target = TargetPose();
        // Checked before the camera is turned, so a target that is too far away doesn't move the
        // player's view.
        if (Vector3.Distance(KrCameraManager.CurrentCamera.Transform.Position, target.position) > Sight) return;
        // Several machines may fit, for example in a category; the first stands for them all. With
        // an empty list nothing is shown.
        if (GetRelevantMachines(selectionType, machineID, category, rank) is not [var first, ..]) return;
        KrCameraManager.Instance.LookAtPosition(target.position);
        KrMissionHelper.HighlightMachine(first.machineID, target.position, target.rotation, KrHighlightControl.HighlightColor.Yellow);
    }

    /// <summary>
    /// Only the SelectedMachine choice takes its machine from the mission. The record has no
    /// mission to ask and passes its stored machineID instead.
    /// </summary>
    public override string GetSpecificDescription() => CreateDescription(triggerDirection, areaType, selectionType,
        selectionType == KrMissionMachineSelection.SelectedMachine ? Mission.selectedMachine : machineID, category, rank, locationID);

    private static string CreateDescription(TriggerDirection direction, KrMissionAreaType area, KrMissionMachineSelection selection,
        KrMachine.MachineID machineID, KrMachineCategory category, KrMachineCategoryRank rank, string locationID)
    {
        // For a triggered machine the name stays empty, as it isn't known beforehand. The last
        // case covers SelectedMachine too, since the caller has already put the right id into
        // machineID.
        string machine = selection switch
        {
            KrMissionMachineSelection.MachineCategory => KrMissionMachineText.NameOf(category, rank),
            KrMissionMachineSelection.TriggeredMachine => "",
            _ => KrMissionMachineText.NameOf(machineID),
        };
        bool isEnter = direction == TriggerDirection.Enter;
        // An Area is only called the marked area. A Location is named when the machine is to be
        // brought there; when it is to leave, the text names both the location and the marked
        // area. The arm with the isEnter test has to stand before the plain Location arm, which
        // would otherwise catch both directions. Any other area type gives an empty text.
        return area switch
        {
            KrMissionAreaType.Area =>
                (isEnter ? KrText.ConditionMachineTrigger_description_bring_2 : KrText.ConditionMachineTrigger_description_remove_2)
                    .Translate(KrUIHelper.GetColoredMarkedArea(), machine),
            KrMissionAreaType.Location when isEnter =>
                KrText.ConditionMachineTrigger_description_bring_3.Translate(KrUIHelper.GetColoredLocationName(locationID), machine),
            KrMissionAreaType.Location => KrText.ConditionMachineTrigger_description_remove_1.Translate(
                KrUIHelper.GetColoredLocationName(locationID), KrUIHelper.GetColoredMarkedArea(), machine),
            _ => "",
        };
    }

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        // The values are copied and not linked, so a later change to the condition reaches the
        // record only through another call.
        var record = (KrConditionMachineTriggerMetaData)metaData;
        record.triggerDirection = triggerDirection;
        record.areaType = areaType;
        record.selectionType = selectionType;
        record.machineID = machineID;
        record.category = category;
        record.rank = rank;
        record.locationID = locationID;
    }

    public sealed class KrConditionMachineTriggerMetaData : KrMissionConditionMetaData
    {
        public TriggerDirection triggerDirection;
        public KrMissionAreaType areaType;
        public KrMissionMachineSelection selectionType;
        public KrMachine.MachineID machineID;
        public KrMachineCategory category;
        public KrMachineCategoryRank rank;
        public string locationID = "";

        public override string GetSpecificDescription() =>
            CreateDescription(triggerDirection, areaType, selectionType, machineID, category, rank, locationID);

        /// <summary>
        /// The fields of this record go first and those of the base last, as in the other condition
        /// records.
        /// </summary>
        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref triggerDirection);
            fields.Of(ref areaType);
            fields.Of(ref selectionType);
            fields.Of(ref machineID);
            fields.Of(ref category);
            fields.Of(ref rank);
            fields.Of(ref locationID);
            base.Fields(fields);
        }
    }
}

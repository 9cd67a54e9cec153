/*
 * Brings the drilling task to its end, or back to its beginning. A task that is aborted goes
 * through Skip, which puts ground and pipes into the state that a finished one leaves.
 * GetRestoreData writes the progress into a record, and InitCondition passes such a record to
 * Take, from which the task goes on. The texts follow Step, which is worked out from the same
 * flags that are saved.
 */
using Kr.FileSystem;
using System.Collections;
using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

// The end of the task, what a saved game keeps of it, and its words.
public sealed partial class KrConditionDrilling
{
    protected override KrText HeaderText => KrText.conditionDrillingDescriptionHeader;

    protected override KrText DescriptionText => KrText.conditionDrilling_metaDescription;

    /// <summary>
    /// Only the two abort operations need Skip; after any other, hole and pipe stay as the player
    /// made them.
    /// </summary>
    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        if (HasWords) KrUIWindowController.CloseOverlayWindow();
        KrMissionEarthLogicCommon.RemoveAreaMarkers(markers);
        if (operation is KrMissionOperation.AbortCondition or KrMissionOperation.AbortSubmission) Skip();
    }

    /// <summary>Whoever skips the task finds the hole drilled and the long pipe in it.</summary>
    private void Skip()
    {
        SetTerrainHeight(Spot);
        conditionSkippedCallback?.Invoke();
        // What has to go depends on how far the player came: before the first pipe is set, pipe
        // and drill head are taken from the site; after that, the pipes in the hole and the second
        // one from the site. Once the long pipe is there, nothing is taken away and
        // SetCombinedPipe only moves it.
        if (!firstPipeSet)
        {
            TakeFromSite(KrCargoManager.CARGOID_DRILLPIPE, isMissed: HasWords);
            TakeFromSite(KrCargoManager.CARGOID_DRILLHEAD, isMissed: true);
        }
        else if (!pipesReplaced)
        {
            foreach (string uid in connectedCargoObjects)
            {
                // A pipe may still hang on a machine, so it is disconnected before it is
                // destroyed.
                if (Cargo.GetCargoByUID(uid)?.obj is { } pipe && pipe) pipe.ForceDisconnect();
                Cargo.DestroyCargoObject(uid);
            }
            // The old uids must be gone before SetCombinedPipe adds the new one, because
            // FindCombinedPipe looks at the first entry only.
            connectedCargoObjects.Clear();
            TakeFromSite(KrCargoManager.CARGOID_DRILLPIPE, isMissed: true);
        }
        SetCombinedPipe();
        CloseTriggers();
    }

    /// <summary>
    /// Removes one such cargo from the site; isMissed says whether finding none is logged as an
    /// error.
    /// </summary>
    private void TakeFromSite(string pipe, bool isMissed)
    {
        if (!RemoveCargo(pipe, ObjectSource.Loaded) && isMissed)
            Log.Error($"{DebugHeader}Could not find cargo object with id '{pipe}' . This could be an error in the mission.");
    }

    private void SetCombinedPipe()
    {
        KrPoint place = PlaceForPipe;
        // Gives the depth that drilling would have reached: with this object upright, 1.622 -
        // 1.5732 - 3 puts the long pipe's origin about 2.95 m below the spot.
        place.position -= combinedPipeOffeset + new Vector3(0, PIPE_DEPTH, 0);
        if (combinedPipe)
        {
            combinedPipe.ForceDisconnect();
            combinedPipe.Transform.SetPose(place.position, place.rotation);
            return;
        }
        string uid = Cargo.InstantiateCargoObject(
            KrCargoManager.CARGOID_COMBINED_DRILLPIPE, place.position, place.rotation, missionActionUID: UID, missionID: MissionID);
        // With its uid in the list the pipe is saved with the task, and RemovePipes finds it
        // later.
        connectedCargoObjects.Add(uid);
        combinedPipe = Settle(uid);
    }

    private void CloseTriggers()
    {
        // Loops over a copy, so the list may change while triggers are cleared.
        foreach (KrConditionDeliverObjectsTrigger trigger in triggers.ToArray())
            if (trigger) trigger.ClearTrigger(removeFromCondition: true, fulfill: false, buyCargo: false);
        triggers.Clear();
        triggeredCargos.Clear();
    }

    public override void OnConditionEnd(KrMissionOperation operation) => KrMissionEarthLogicCommon.RemoveAreaMarkers(markers);

    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        yield break;
    }

    public override void OnResetCondition()
    {
        CloseTriggers();
        // RemovePipes works from the uids, so the list is emptied only afterwards. With the flags
        // cleared Step is 1 again, and the next InitCondition measures startHeight anew.
        RemovePipes();
        connectedCargoObjects.Clear();
        startHeight = startPipeHeight = 0;
        firstPipeSet = firstHoleDrilled = finishedSecondDrillingMessageShown = pipesReplaced = false;
        firstPipe = combinedPipe = null;
    }

    /// <summary>Also when the mission is given up.</summary>
    protected override void Release()
    {
        KrMissionEarthLogicCommon.RemoveAreaMarkers(markers);
        CloseTriggers();
        // ShowSign makes the signs when they are first needed, so either may be missing here, or
        // already destroyed.
        foreach (Transform? sign in new[] { diggingProgressTransform, setPipeProgressTransform })
            if (sign is not null && !sign.Object.IsDestroyed) sign.Object.Destroy();
        diggingProgressTransform = setPipeProgressTransform = null;
    }

    /// <summary>
    /// The record passed in is not used; a new one goes to the base class. The two start heights
    /// are enough to save, since Measure works out the progress from them and the present heights.
    /// A new field has to be added here, in Take and in the record's Fields.
    /// </summary>
    public override KrMissionConditionRestoreData GetRestoreData(KrMissionConditionRestoreData? data)
    {
        var record = new KrMissionConditionRestoreDataDrilling
        {
            startHeight = startHeight,
            firstPipeSet = firstPipeSet,
            firstHoleDrilled = firstHoleDrilled,
            pipesReplaced = pipesReplaced,
            startPipeHeight = startPipeHeight,
            connectedCargoObjects = [.. connectedCargoObjects],
        };
        return base.GetRestoreData(record);
    }

    /// <summary>
    /// InitCondition calls this first, because the flags decide which trigger and message it sets
    /// up. The list is cleared so that no uid of an earlier state remains.
    /// </summary>
    private void Take(KrMissionConditionRestoreDataDrilling record)
    {
        startHeight = record.startHeight;
        startPipeHeight = record.startPipeHeight;
        firstPipeSet = record.firstPipeSet;
        firstHoleDrilled = record.firstHoleDrilled;
        pipesReplaced = record.pipesReplaced;
        connectedCargoObjects.Clear();
        connectedCargoObjects.AddRange(record.connectedCargoObjects);
    }

    /// <summary>The header has room for the number of the step.</summary>
    public override string DefaultDescriptionHeader => HeaderText.Translate("").Trim();

    /// <summary>
    /// The step is put into the header, as "3/4", also when the mission has a header of its own.
    /// </summary>
    public override void ShowDescription()
    {
        string step = $"{Step}/4";
        string header = metaData.useCustomHeader ? metaData.customHeaderID.Translate(step) : HeaderText.Translate(step);
        ShowWithWay(header, GetDescription(), null, KrText.okay);
    }

    /// <summary>
    /// Before the game has started there is no step to speak of, so the general text stands in.
    /// </summary>
    public override string GetSpecificDescription() =>
        (KrAdministration.GameStarted ? TextOfStep : KrText.conditionDrilling_metaDescription).Translate();

    private KrText TextOfStep => Step switch
    {
        1 => KrText.conditionDrilling_firstPipe,
        2 => KrText.conditionDrilling_firstHole,
        3 => KrText.conditionDrilling_secondPipe,
        _ => KrText.conditionDrilling_secondHole,
    };

    public sealed class KrConditionDrillingMetaData : KrMissionConditionMetaData
    {
        /// <summary>A mission with several holes lists them side by side.</summary>
        public override string GetSpecificDescription() =>
            (useCustomHeader ? customHeaderID.Translate() + ": " : "") + KrText.conditionDrilling_metaDescription.Translate();
    }

    /// <summary>How far the drilling has come.</summary>
    public sealed class KrMissionConditionRestoreDataDrilling : KrMissionConditionRestoreData
    {
        public float startHeight, startPipeHeight;
        public bool firstPipeSet, firstHoleDrilled, pipesReplaced;

        /// <summary>The uids of the pipes in the hole.</summary>
        public List<string> connectedCargoObjects = [];

        /// <summary>
        /// The order here is not that of the declarations: startPipeHeight comes after the flags.
        /// The values go by ref, so they can be set as well as read.
        /// </summary>
        protected internal override void Fields(KrRecordFields fields)
        {
            base.Fields(fields);
            fields.Of(ref startHeight);
            fields.Of(ref firstPipeSet);
            fields.Of(ref firstHoleDrilled);
            fields.Of(ref pipesReplaced);
            fields.Of(ref startPipeHeight);
            fields.Of(connectedCargoObjects);
        }
    }
}

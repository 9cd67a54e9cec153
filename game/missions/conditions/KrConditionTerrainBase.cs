using Kr.FileSystem;
using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.Mission;

/// <summary>Base of the tasks that change the ground of the site. In the end it has the shape that it was to have.</summary>
public abstract class KrConditionTerrainBase : KrMissionCondition
{
    private const float NoticeableProgress = 0.001f;

    /// <summary>The progress after which the marks on what is left are drawn anew.</summary>
    private const float StepOfMarks = 0.01f;

    /// <summary>Metres from which the ground is shown.</summary>
    private const float Sight = 100;

    /// <summary>One for each cell of the site, in the order of the mission's cells.</summary>
    public List<KrTerrainConditionFraction> terrainFractions = [];

    /// <summary>Whether the ground takes its final shape when the task is fulfilled, or only when all that follows on it is done.</summary>
    public bool setHeightsOnFulfill = true;

    /// <summary>The corners of the area in their order, in this object's space.</summary>
    public List<Vector3> markerPoints = [];
    public bool enableMarkers = true;
    public bool showPosts = true;
    public float postHeight = 10;
    public bool alignMarkersToTerrain = true;

    /// <summary>NONE for whatever lies there.</summary>
    public GroundType targetGroundType;

    /// <summary>The share of the work with which the task is done.</summary>
    public float minProgress = 0.9f;

    /// <summary>
    /// A saved task's own progress is a little behind that of its cells when the game is closed right after the last bite.
    /// </summary>
    private const float NearlyDone = 0.9f;

    private List<KrDiggingAreaMarker> markers = [];
    private float lastProgress = float.NaN, lastMarked = float.NaN, lastProgressIndicator = float.NaN;
    private bool isInstalled;

    public abstract TerrainConditionType ConditionType { get; }

    /// <summary>What the texels are to become, where it isn't their height that counts.</summary>
    public virtual TerrainDataState TerrainState => TerrainDataState.NONE;

    public override bool IsTerrainModifier => true;

    public override bool PlayFulfillSound => true;

    public override void SetTerrainFractions(List<KrTerrainConditionFraction> fractions) => terrainFractions = fractions;

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        KrTerrain.MaxConditionDelta = 0;
        if (!Install(FindDone(restoreData))) return false;
        foreach (KrTerrainConditionFraction fraction in terrainFractions) fraction.terrain!.TopTerrain.ShowConditionIndicator();
        if (enableMarkers)
            markers = KrMissionEarthLogicCommon.CreateAreaMarker(
                markerPoints, Object, isLocal: true, color: null, alignMarkersToTerrain, showPosts, postHeight);
        return false;
    }

    /// <summary>
    /// How much of each cell was done when the game was saved. A cell where nothing was wanted counts as done. Where the cells have
    /// enough for a task that was far from done, they don't tell of what is wanted in them now: it begins anew, with the ground as it is.
    /// </summary>
    private List<float>? FindDone(KrMissionConditionRestoreData? saved)
    {
        if (saved is not KrMissionConditionRestoreDataTerrain { fractionProgress: var done }) return null;
        if (done.Count != terrainFractions.Count) return null;
        float all = 0, finished = 0;
        for (int i = 0; i < done.Count; i++)
        {
            int texels = terrainFractions[i].conditionIndices.Length;
            all += texels;
            finished += texels * done[i];
        }
        return saved.progress < NearlyDone && finished >= minProgress * all ? null : done;
    }

    /// <summary>Tells the site what is wanted.</summary>
    private bool Install(List<float>? progress)
    {
        if (Terrains.Count != terrainFractions.Count)
        {
            Log.Info(DebugHeader + "terrains and terrain fraction differ!");
            return false;
        }
        int all = terrainFractions.Sum(static fraction => fraction.conditionIndices.Length);
        for (int i = 0; i < terrainFractions.Count; i++)
        {
            KrTerrainConditionFraction fraction = terrainFractions[i];
            fraction.terrain = Terrains[i];
            KrTerrain top = Terrains[i].TopTerrain;
            top.SetPlanarMinHeight(fraction.planarMinHeight, recalculateCondition: false);
            top.SetMinHeights(fraction.targetHeights, recalculateCondition: false);
            top.SetConditionIndices(
                fraction.conditionIndices, ConditionType, TerrainState, targetGroundType, showIndicator: true, progress?[i] ?? 0);
            fraction.fract = all > 0 ? (float)fraction.conditionIndices.Length / all : 0;
        }
        isInstalled = true;
        return true;
    }

    public override float CheckCondition()
    {
        float progress = SumUp();
        UpdateMarkers(progress);
        float share = ShareOfTask(progress);
        if (KrVisualFxSystem.Instance && share < 1) ShowRest(progress);
        return share;
    }

    /// <summary>How much of all ground is done, 0 to 1. The task may want less.</summary>
    private float SumUp()
    {
        float progress = 0;
        foreach (KrTerrainConditionFraction fraction in terrainFractions)
            if (fraction.terrain) progress += fraction.fract * ProgressOf(fraction.terrain.TopTerrain);
        return progress;
    }

    private float ShareOfTask(float progress) => minProgress > 0 ? Math.Clamp(progress / minProgress, 0, 1) : 1;

    /// <summary>What is still to be done is seen in colour from the beginning, from wherever the player stands.</summary>
    private void ShowRest(float progress)
    {
        KrVisualFxSystem.Instance.ShowRestOfGround();
        if (MathF.Abs(progress - lastMarked) <= StepOfMarks) return;
        lastMarked = progress;
        foreach (KrTerrainConditionFraction fraction in terrainFractions)
            if (fraction.terrain) fraction.terrain.TopTerrain.MarkUntil(minProgress);
    }

    /// <summary>How much of its work is done in a cell, 0 to 1.</summary>
    protected virtual float ProgressOf(KrTerrain cell) => cell.DiggingProgress;

    private void UpdateMarkers(float progress)
    {
        if (MathF.Abs(progress - lastProgress) <= NoticeableProgress) return;
        lastProgress = progress;
        foreach (KrDiggingAreaMarker marker in markers) marker.UpdateMarkerLine();
    }

    /// <summary>Shows over the first corner of the area how much is dug.</summary>
    [Unused]
    public void UpdateProgressIndicator(float newProgress)
    {
        if (markers.Count == 0 || MathF.Abs(newProgress - lastProgressIndicator) <= NoticeableProgress) return;
        lastProgressIndicator = newProgress;
        if (ConditionType != TerrainConditionType.HEIGHTS_DOWN) return;
        KrUIManager.RegisterProgress("drillingConditionDigging", markers[0].Transform, newProgress, KrSprite.x50_Icons_Job,
            backgroundAlpha: 0.2f, iconAlpha: 0.5f, progressAlpha: 0.5f);
    }

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        if (setHeightsOnFulfill) SetFinalPositions(operation);
    }

    /// <summary>Rolled or ripped ground gets its look when that is done, or never.</summary>
    public override void OnConditionEnd(KrMissionOperation operation)
    {
        if (!setHeightsOnFulfill && ConditionType != TerrainConditionType.STATE) SetFinalPositions(operation);
    }

    private void SetFinalPositions(KrMissionOperation operation)
    {
        if (operation is KrMissionOperation.AbortMission or KrMissionOperation.RestartSubmission || !Install(null)) return;
        foreach (KrTerrain cell in Terrains)
        {
            KrTerrain top = cell.TopTerrain;
            if (ConditionType != TerrainConditionType.STATE) top.FulFillDiggingCondition();
            else top.FulFilStateCondition(TerrainState);
            if (TerrainState != TerrainDataState.RIPPED) continue;
            top.FulFilStateCondition(TerrainDataState.TOUCHED);
            top.FulfillRipCondition();
        }
        ClearConditions();
    }

    private void ClearConditions()
    {
        if (isInstalled)
            foreach (KrTerrainConditionFraction fraction in terrainFractions)
                if (fraction.terrain) fraction.terrain.TopTerrain.ClearCondition();
        isInstalled = false;
    }

    protected override void Release()
    {
        KrMissionEarthLogicCommon.RemoveAreaMarkers(markers);
        ClearConditions();
        lastProgress = float.NaN;
        lastMarked = float.NaN;
    }

    /// <summary>The work on the heights, also where it doesn't count just now because something else lies on top.</summary>
    public override KrMissionConditionRestoreData GetRestoreData(KrMissionConditionRestoreData? data)
    {
        var record = new KrMissionConditionRestoreDataTerrain();
        foreach (KrTerrainConditionFraction fraction in terrainFractions)
            if (fraction.terrain) record.fractionProgress.Add(fraction.terrain.TopTerrain.DiggingProgress);
        base.GetRestoreData(record);
        // The last bite before a menu opens is known to the ground, but not yet to the task.
        if (isInstalled) record.progress = MathF.Max(record.progress, ShareOfTask(SumUp()));
        return record;
    }

    public override void ShowDescription() => ShowDescriptionWindow(DoDescriptionAction);

    /// <summary>Shows the ground, if the player is near enough to see it.</summary>
    public override void DoDescriptionAction()
    {
        if (Vector3.Distance(Transform.Position, KrCameraManager.CameraPositionBuffered) <= Sight)
            KrVisualFxSystem.Instance.ActivateTerrainHighlighting();
    }

    public override string GetSpecificDescription() => Describe(DescriptionText);

    private protected static string Describe(KrText text) =>
        text.Translate(KrUIHelper.GetColoredMarkedArea(), KrUIHelper.GetColoredLocationName("mission"));

    public sealed class KrMissionConditionRestoreDataTerrain : KrMissionConditionRestoreData
    {
        /// <summary>How much was done in each cell.</summary>
        public List<float> fractionProgress = [];

        protected internal override void Fields(KrRecordFields fields)
        {
            base.Fields(fields);
            fields.After(1.6f).Of(fractionProgress, static (fields, ref progress) =>
            {
                fields.Of(ref progress);
                progress = Math.Clamp(progress, 0, 1);
            });
        }
    }
}

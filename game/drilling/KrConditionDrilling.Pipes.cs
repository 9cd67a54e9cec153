/*
 * Looks after what can be seen at the hole. When the second pipe is delivered, CheckCondition
 * calls ReplacePipes, which swaps both pipes for one long one; from then on connectedCargoObjects
 * holds that pipe's uid alone. Measure calls ShowProgress with each new measurement, which updates
 * the two signs. SetTerrainHeight cuts the whole hole at once for a player who skips the task,
 * while RemovePipes and ResetTerrainHeight undo pipes and hole. Both ground methods walk the same
 * Grid, so what one changes the other reaches again.
 */
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.Mission;

// The pipes in the hole, the marks round it, and the signs over it.
public sealed partial class KrConditionDrilling
{
    /// <summary>
    /// Metres from the spot to each side of the marked square, which is thus 1.6 m wide; the signs
    /// stand at two of its corners.
    /// </summary>
    private const float HalfOfRing = 0.8f, HeightOfPosts = 10;

    /// <summary>Changes smaller than this aren't shown.</summary>
    private const float Shown = 0.0001f;

    /// <summary>So the sides of a deep hole don't slide in.</summary>
    private const TerrainDataState Stands = TerrainDataState.QUAD_STEEPNESS | TerrainDataState.HARDCORE_STEEPNESS;

    private readonly List<Vector3> markerPoints = [];
    private List<KrDiggingAreaMarker> markers = [];
    private Transform? diggingProgressTransform, setPipeProgressTransform;
    /// <summary>
    /// The values of the previous call, against which ShowProgress compares. DrillFirstHole sets
    /// them to 0 for the second pipe.
    /// </summary>
    private float lastDiggingProgress, lastPipePositionProgress;

    /// <summary>The two pipes become one long one.</summary>
    private void ReplacePipes()
    {
        secondPipeSetCallback?.Invoke();
        if (FindPipe(1) is { } second && second)
        {
            // The pose is read while the second pipe still exists, as the loop below destroys it.
            // The long pipe's origin lies 1.5732 m lower.
            KrPoint place = new(second.Transform);
            string uid = Cargo.InstantiateCargoObject(KrCargoManager.CARGOID_COMBINED_DRILLPIPE, place.position - combinedPipeOffeset,
                place.rotation, Guid.NewGuid().ToString(), UID, MissionID);
            foreach (string old in connectedCargoObjects) Cargo.DestroyCargoObject(old);
            connectedCargoObjects.Clear();
            connectedCargoObjects.Add(uid);
            combinedPipe = Settle(uid);
        }
        // The way of the long pipe counts from here: pressed down by 1.5 m of the 3 m in
        // PIPE_DEPTH, it is at 0.5.
        if (combinedPipe) startPipeHeight = combinedPipe.Transform.Position.Y;
        // Step is still 3 at this point, but it is compared with 4 only after the delay, when
        // pipesReplaced has long been set.
        if (HasWords) TellSoon(4, Localization.KrText.DrillingConditionProceedDrilling);
        pipesReplaced = true;
    }

    /// <summary>Makes sure that the pipe is in the scene, and keeps it where it is.</summary>
    private static KrCargoObject? Settle(string uid)
    {
        // An unknown uid gives null. The result can also be null for a cargo of unknown kind, for
        // which no object is made, so callers test it.
        if (Cargo.GetCargoByUID(uid) is not { } pipe) return null;
        if (!pipe.obj && !pipe.IsUnknownKind) pipe.data.InstantiateCargoObject(initRigidbody: true, pipe);
        pipe.KeepStill();
        return pipe.obj;
    }

    /// <summary>Takes the pipes away, when concrete has come into their place.</summary>
    public void RemovePipes()
    {
        // The uids stay in the list; OnResetCondition clears it itself.
        foreach (string uid in connectedCargoObjects) Cargo.DestroyCargoObject(uid);
    }

    private void AddMarkers()
    {
        Vector3 spot = Spot;
        markerPoints.Clear();
        // The corners are listed in the order in which one walks round the square, so that
        // neighbours in the list are neighbours on the ground.
        foreach ((int x, int z) in new[] { (-1, -1), (1, -1), (1, 1), (-1, 1) })
            markerPoints.Add(spot + new Vector3(x, 0, z) * HalfOfRing);
        markers = KrMissionEarthLogicCommon.CreateAreaMarker(
            markerPoints, parent: null, isLocal: false, color: null, alignToTerrain: true, showPosts: true, HeightOfPosts);
    }

    private void ShowProgress()
    {
        if (MathF.Abs(pipePositionProgress - lastPipePositionProgress) > Shown) UpdatePipeSetProgress(pipePositionProgress);
        if (MathF.Abs(diggingProgress - lastDiggingProgress) > Shown) UpdateDiggingProgress(diggingProgress);
        lastPipePositionProgress = pipePositionProgress;
        lastDiggingProgress = diggingProgress;
    }

    public void UpdatePipeSetProgress(float newProgress) => ShowSign(
        ref setPipeProgressTransform, "PipeProgress", -1, "drillingConditionPipe", KrSprite.x50_Icons_ProgressSetDrillingPipe, newProgress);

    public void UpdateDiggingProgress(float newProgress) => ShowSign(
        ref diggingProgressTransform, "DiggingProgress", 1, "drillingConditionDigging", KrSprite.x50_Icons_Job, newProgress);

    /// <summary>
    /// The anchor is passed by ref so that a missing or destroyed one can be replaced in the
    /// caller's field. A side of -1 or 1 puts the signs at opposite corners, at -0.8 or 0.8 on both
    /// axes.
    /// </summary>
    private void ShowSign(ref Transform? anchor, string name, int side, string id, KrSprite sprite, float progress)
    {
        if (anchor is null || anchor.Object.IsDestroyed)
        {
            anchor = new SceneObject(name, Object).Transform;
            anchor.Position = Spot + new Vector3(side * HalfOfRing, 0, side * HalfOfRing);
        }
        KrUIManager.RegisterProgress(id, anchor, progress, sprite, 0.5f, 0.7f, 0.7f);
    }

    /// <summary>Cuts the finished hole into the ground.</summary>
    public void SetTerrainHeight(Vector3 position)
    {
        const float Hole = 0.67f, Churned = 1.206f;
        const int HalfOfHole = 2;
        const TerrainDataState Bored = TerrainDataState.TOUCHED | TerrainDataState.EXCAVATED;
        // A pass of its own: the whole grid must be allowed to stand steep before the first height
        // is lowered.
        foreach ((_, _, Vector3 place) in Grid(position)) KrTerrainManager.AddStateAtWorldPosition(place, Stands, true);
        foreach ((int i, int j, Vector3 place) in Grid(position))
        {
            // Both limits are needed: the place at i = 0, j = 3 is 0.585 m away and within the
            // radius, but the index keeps it out.
            bool isInHole = Math.Abs(i) <= HalfOfHole && Math.Abs(j) <= HalfOfHole && KrUtil.InRadius(place, position, Hole);
            // Goes straight to the full 6 m, the depth of both pipes together.
            if (isInHole) KrTerrainManager.SetHeightAtWorldPosition(place, position.Y - drillingDepthPipe2, GroundType.SOIL, false);
            // The ring around the hole is marked as worked ground, though its height stays.
            if (isInHole || KrUtil.InRadius(place, position, Churned)) KrTerrainManager.AddStateAtWorldPosition(place, Bored, true);
        }
    }

    /// <summary>Closes the hole.</summary>
    public void ResetTerrainHeight()
    {
        float level = Spot.Y;
        foreach ((_, _, Vector3 place) in Grid(Spot))
        {
            KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(place);
            // Places with no terrain under them are passed over.
            if (!at.terrain) continue;
            KrTerrain ground = at.terrain.TopTerrain;
            ground.SetHeightAtTextureIndex(at.x, at.y, level, GroundType.SOIL, false);
            // TOUCHED is left set; only the marks for steep sides and for digging go.
            ground.RemoveStateAtTextureIndex(at.x, at.y, Stands | TerrainDataState.EXCAVATED, false);
        }
        // Smoothing waits until the whole grid is level, so that it doesn't mix in the depth of
        // places not yet filled.
        foreach ((_, _, Vector3 place) in Grid(Spot)) KrTerrainManager.SmoothTerrainAtWorldPosition(place, 0.5f, false);
    }

    /// <summary>Places round the spot, about a texel apart.</summary>
    private static IEnumerable<(int I, int J, Vector3 Place)> Grid(Vector3 middle)
    {
        // Yields 24 by 24 places; along z they run from -1.95 m to 2.535 m. The indices go along
        // because SetTerrainHeight limits the hole by them.
        const float Column = KrTerrainManager.SITE_TERRAIN_RESOLUTION, Row = 0.195f;
        for (int i = -12; i < 12; i++)
            for (int j = -10; j < 14; j++) yield return (i, j, middle + new Vector3(i * Column, 0, j * Row));
    }
}

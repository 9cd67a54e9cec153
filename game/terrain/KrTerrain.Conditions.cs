using System.Collections;

namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>Slots of the counters of fulfilled states.</summary>
    public enum StateConditionEnumPositions { TOUCHED = 0, EXCAVATED = 1, COMPACTED = 2, RIPPED = 3 }

    private const int TexelsPerFrame = 1000;

    /// <summary>Metres in each metre by which the ground may rise beside a hole, and metres within which the rest is kept.</summary>
    private const float SlopeBeside = 1.5f, KeptBeside = 3;

    private static readonly TerrainDataState[] countedStates =
        [TerrainDataState.TOUCHED, TerrainDataState.EXCAVATED, TerrainDataState.COMPACTED, TerrainDataState.RIPPED];

    /// <summary>The largest difference between the ground and its target that was seen since this was last set.</summary>
    public static float MaxConditionDelta { get; set; }

    public int[] ConditionIndices => stackData.conditionIndices;

    /// <summary>How much of the earthwork is done, 0 to 1. It lags a little behind the edits.</summary>
    public float DiggingProgress => stackData.conditionDiggingProgress;

    [Unused] public float TouchedProgress => ShareOf(StateConditionEnumPositions.TOUCHED);

    [Unused] public float ExcavatedProgress => ShareOf(StateConditionEnumPositions.EXCAVATED);

    public float CompactedProgress => ShareOf(StateConditionEnumPositions.COMPACTED);

    public float RippedProgress => ShareOf(StateConditionEnumPositions.RIPPED);

    private float ShareOf(StateConditionEnumPositions state) =>
        ConditionIndices.Length == 0 ? 0 : (float)stackData.conditionStateFulfilledCount[(int)state] / ConditionIndices.Length;

    /// <summary>Sets the heights that a mission asks for, relative to the site and as on a site that is not turned.</summary>
    /// <param name="heights">One for each texel, otherwise nothing happens.</param>
    public void SetMinHeights(float[] heights, bool recalculateCondition)
    {
        if (heights.Length != encodedColorArray.Length) return;
        if (FlipArray(heights, Width, Height, stackData.orientation, 1) is not { } turned) return;
        stackData.minimumHeights = Array.ConvertAll(turned, height => height + BaseHeight);
        if (recalculateCondition) CalculateCondition(0);
    }

    public void SetPlanarMinHeight(float height, bool recalculateCondition)
    {
        Array.Fill(stackData.minimumHeights, BaseHeight + height);
        if (recalculateCondition) CalculateCondition(0);
    }

    public float GetMinHeightAtIndex(int x, int y) => stackData.minimumHeights[x + y * Width];

    /// <summary>Sets what a mission asks of which texels, given as on a site that is not turned.</summary>
    /// <param name="restoredProgress">From which a restored mission goes on.</param>
    public void SetConditionIndices(int[] indices, TerrainConditionType conditionType, TerrainDataState stateConditionState,
        GroundType targetGroundType, bool showIndicator, float restoredProgress)
    {
        SharedStackData s = stackData;
        s.conditionIndices = FlipArrayIndices(indices, Width, Height, s.orientation) ?? [];
        Array.Clear(s.stateConditionFulfilled);
        Array.Clear(s.isConditionTexel);
        foreach (int i in s.conditionIndices)
        {
            // What has the state already is counted below: lost and won again, it must not count twice.
            s.stateConditionFulfilled[i] = (TopTerrain.GetTopStateAtTextureIndex(i % Width, i / Width) & stateConditionState) == 0;
            s.isConditionTexel[i] = true;
        }
        s.currentConditionType = conditionType;
        s.stateConditionState = stateConditionState;
        s.conditionGroundType = targetGroundType;
        if (conditionType == TerrainConditionType.HEIGHTS_DOWN) KeepGroundBeside();
        CalculateCondition(restoredProgress);
    }

    /// <summary>
    /// Beside the ground that is to be dug there may be a slope, and no more: a bucket would fill up there, and nothing of it would count.
    /// </summary>
    private void KeepGroundBeside()
    {
        SharedStackData s = stackData;
        float rise = SlopeBeside * TERRAIN_RESOLUTION.X;
        var limits = new float[s.minimumHeights.Length];
        for (int i = 0; i < limits.Length; i++) limits[i] = s.isConditionTexel[i] ? s.minimumHeights[i] : float.MaxValue;
        for (int i = 0; i < limits.Length; i++)
        {
            if (i % Width > 0) limits[i] = MathF.Min(limits[i], limits[i - 1] + rise);
            if (i >= Width) limits[i] = MathF.Min(limits[i], limits[i - Width] + rise);
        }
        for (int i = limits.Length - 1; i >= 0; i--)
        {
            if (i % Width < Width - 1) limits[i] = MathF.Min(limits[i], limits[i + 1] + rise);
            if (i < limits.Length - Width) limits[i] = MathF.Min(limits[i], limits[i + Width] + rise);
            if (s.isConditionTexel[i] || limits[i] > BaseHeight + SlopeBeside * KeptBeside) continue;
            s.minimumHeights[i] = MathF.Max(s.minimumHeights[i], MathF.Min(limits[i], BaseHeight));
        }
    }

    public void ClearCondition()
    {
        ClearMinHeights();
        ClearConditionIndicies();
    }

    public void ClearMinHeights()
    {
        Array.Clear(stackData.minimumHeights);
        StopCheckConditionRoutine();
    }

    public void ClearConditionIndicies()
    {
        StopCheckConditionRoutine();
        SharedStackData s = stackData;
        s.conditionIndices = [];
        Array.Clear(s.stateConditionFulfilled);
        Array.Clear(s.isConditionTexel);
        Array.Clear(s.minimumHeights);
        s.currentConditionType = TerrainConditionType.NONE;
        s.conditionHeigtSum = 0;
        s.conditionDiggingProgress = 0;
        RemoveConditionIndicator();
    }

    /// <summary>Measures the work there is and counts the states there are.</summary>
    public void CalculateCondition(float restoredProgress)
    {
        SharedStackData s = stackData;
        if (s.currentConditionType == TerrainConditionType.STATE) StopCheckConditionRoutine();
        else if (s.currentConditionType != TerrainConditionType.NONE)
        {
            double left = 0;
            s.conditionDepth = TERRAIN_HEIGHT;
            float depth = 0;
            foreach (int i in s.conditionIndices)
            {
                float above = TopTerrain.GetHeightAtIndex(i % Width, i / Width) - s.minimumHeights[i];
                MaxConditionDelta = MathF.Max(MaxConditionDelta, MathF.Abs(above));
                depth = MathF.Max(depth, above);
                left += WorkLeft(above);
            }
            s.conditionDepth = depth;
            // What was done when the game was saved stays done.
            s.conditionHeigtSum = restoredProgress >= 1 ? 0 : left / (1 - restoredProgress);
            s.conditionDiggingProgress = restoredProgress;
            CalculateDiggingProgress(true);
        }
        Array.Clear(s.conditionStateFulfilledCount);
        foreach (int i in s.conditionIndices)
        {
            TerrainDataState state = TopTerrain.GetTopStateAtTextureIndex(i % Width, i / Width);
            for (int slot = 0; slot < 4; slot++)
                if ((state & countedStates[slot]) != 0) s.conditionStateFulfilledCount[slot]++;
        }
    }

    /// <summary>Sums up the work that is left; once more if that is under way.</summary>
    /// <param name="force">Begins anew.</param>
    public void CalculateDiggingProgress(bool force)
    {
        if (force) StopCheckConditionRoutine();
        if (!MeasuresHeights) return;
        stackData.isProgressOld = true;
        if (stackData.diggingProgressRoutine is { IsRunning: true }) return;
        stackData.diggingProgressRoutine = Manager.StartRoutine(SumUpProgress());
    }

    public void StopCheckConditionRoutine()
    {
        stackData.diggingProgressRoutine?.Stop();
        stackData.diggingProgressRoutine = null;
    }

    /// <summary>A job wants the ground higher, lower or level, and not just worked over.</summary>
    internal bool MeasuresHeights =>
        stackData.currentConditionType is TerrainConditionType.HEIGHTS_UP or TerrainConditionType.HEIGHTS_DOWN
            or TerrainConditionType.FLATTEN;

    private float WorkLeft(float above) => stackData.currentConditionType switch
    {
        // What the bucket heaps up inside the hole is no new work.
        TerrainConditionType.HEIGHTS_DOWN => Math.Clamp(above, 0, stackData.conditionDepth),
        TerrainConditionType.HEIGHTS_UP => Math.Clamp(-above, 0, TERRAIN_HEIGHT),
        _ => MathF.Abs(above),
    };

    /// <summary>Runs as long as the condition does: a bucket that digs leaves new work in each frame, and must leave no garbage.</summary>
    private IEnumerator SumUpProgress()
    {
        SharedStackData s = stackData;
        while (true)
        {
            while (!s.isProgressOld) yield return null;
            s.isProgressOld = false;
            double left = 0;
            for (int k = 0; k < s.conditionIndices.Length; k++)
            {
                int i = s.conditionIndices[k];
                left += WorkLeft(s.topTerrain.GetHeightAtIndex(i % Width, i / Width) - s.minimumHeights[i]);
                if (k % TexelsPerFrame == 0) yield return null;
            }
            // Where there was nothing to do, all is done.
            s.conditionDiggingProgress = s.conditionHeigtSum == 0 ? 1 : (float)Math.Clamp(1 - left / s.conditionHeigtSum, 0, 1);
        }
    }

    /// <summary>Metres by which the ground is higher than a mission wants it, where that counts, and none elsewhere.</summary>
    public float HeightLeftAt(Vector3 place)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(place);
        int i = at.x + at.y * Width;
        return stackData.isConditionTexel[i] ? MathF.Max(0, TopTerrain.GetHeightAtIndex(at.x, at.y) - stackData.minimumHeights[i]) : 0;
    }

    /// <summary>A mission wants earth to be taken away there, and not beside it. Null where none wants that in the whole cell.</summary>
    public bool? IsToBeDug(Vector3 place)
    {
        if (stackData.currentConditionType != TerrainConditionType.HEIGHTS_DOWN || stackData.conditionIndices.Length == 0) return null;
        KrTerrainTextureIndex at = GetTetxureIndices(place);
        return stackData.isConditionTexel[at.x + at.y * Width];
    }

    private bool LacksWantedState(int texel) => stackData.stateConditionFulfilled[texel];

    private void CountAdded(int i, TerrainDataState added)
    {
        if (!LacksWantedState(i)) return;
        if ((added & TerrainDataState.TOUCHED) != 0) Count(i, StateConditionEnumPositions.TOUCHED, 1);
        if (FirstOf(added) is { } slot) Count(i, slot, 1);
    }

    private void CountRemoved(int i, TerrainDataState removed)
    {
        if (LacksWantedState(i) || !stackData.isConditionTexel[i]) return;
        if ((removed & TerrainDataState.TOUCHED) != 0) Count(i, StateConditionEnumPositions.TOUCHED, -1);
        if (FirstOf(removed) is { } slot) Count(i, slot, -1);
    }

    /// <summary>Of these three only one is counted at a time.</summary>
    private static StateConditionEnumPositions? FirstOf(TerrainDataState states) =>
        (states & TerrainDataState.EXCAVATED) != 0 ? StateConditionEnumPositions.EXCAVATED
        : (states & TerrainDataState.COMPACTED) != 0 ? StateConditionEnumPositions.COMPACTED
        : (states & TerrainDataState.RIPPED) != 0 ? StateConditionEnumPositions.RIPPED : null;

    private void Count(int i, StateConditionEnumPositions slot, int by)
    {
        stackData.conditionStateFulfilledCount[(int)slot] += by;
        if (countedStates[(int)slot] != stackData.stateConditionState) return;
        stackData.stateConditionFulfilled[i] = by < 0;
        ShowState(i);
    }

    /// <summary>Brings every texel of the condition to its target.</summary>
    public void FulFillDiggingCondition()
    {
        GroundType type = stackData.conditionGroundType == GroundType.NONE ? TopTerrain.groundType : stackData.conditionGroundType;
        foreach (int i in ConditionIndices)
        {
            (int y, int x) = Math.DivRem(i, Width);
            float moved = TopTerrain.SetHeightAtTextureIndex(x, y, stackData.minimumHeights[i], type, true);
            TerrainDataState state = TerrainDataState.QUAD_STEEPNESS | Shaped;
            if (MathF.Abs(moved) > Noticeable) state |= TerrainDataState.TOUCHED;
            if (stackData.currentConditionType == TerrainConditionType.HEIGHTS_DOWN) state |= TerrainDataState.EXCAVATED;
            TopTerrain.AddStateAtTextureIndex(x, y, state, false);
        }
        BlankConditionIndicator();
    }

    public void FulFilStateCondition(TerrainDataState state)
    {
        foreach (int i in ConditionIndices) TopTerrain.AddStateAtTextureIndex(i % Width, i / Width, state, false);
    }

    /// <summary>Cuts furrows three texels apart that wander a little.</summary>
    public void FulfillRipCondition()
    {
        foreach (int i in ConditionIndices)
        {
            (int y, int x) = Math.DivRem(i, Width);
            float wander = Noise.Perlin(MinPosition.Z + y * TERRAIN_RESOLUTION.Y, 123);
            double phase = (MinPosition.X + x * TERRAIN_RESOLUTION.X) * Math.Tau / (3 * TERRAIN_RESOLUTION.X) + 3 * Math.PI * wander;
            TopTerrain.SetHeightDeltaAtTextureIndex(x, y, 0.25f * (float)Math.Sin(phase), TopTerrain.groundType, true);
        }
    }
}

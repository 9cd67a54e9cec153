using Kr.MachineSystem;

namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>So many texels of a cell are looked at in one frame, and a layer rests after as many frames in which none of them moved.</summary>
    private const int FlowSteps = 200, FramesToRest = 20;

    private readonly Action update;

    private bool doesFlow;
    private float flowThreshold, flowSpeed;
    private int maxflowCompareDistance = 1;

    /// <summary>What the ground is shown as: the shares of gravel, sand and asphalt.</summary>
    private Vector3 look;

    /// <summary>Around everything that has been disturbed and may still slide.</summary>
    private Int2 looseFrom = new(int.MaxValue, int.MaxValue), looseTo = new(-1, -1);

    private int quietFrames;

    public KrTerrain() => update = UpdateTerrain;

    public void SetDirtyHeights()
    {
        if (overlyingTerrain) overlyingTerrain.SetDirtyHeights();
        MarkDirty(TerrainDataStates.DIRTY_HEIGHTMAP);
    }

    public void SetDirtySplatMap() => MarkDirty(TerrainDataStates.DIRTY_SPLATMAP);

    private void MarkDirty(TerrainDataStates what)
    {
        const TerrainDataStates Dirty = TerrainDataStates.DIRTY_HEIGHTMAP | TerrainDataStates.DIRTY_SPLATMAP;
        if ((currentTerrainState & Dirty) == 0 && Manager) Manager.RegisterForTerrainUpdateEvent(update);
        currentTerrainState |= what;
    }

    private void FindFlow()
    {
        KrTerrainManager.GroundTypeProperties? found = Manager.FindGroundType(groundType);
        (doesFlow, flowThreshold, flowSpeed, look) = found is null ? (false, 0.2f, 10, default) : (found.doesFlow, found.flowThreshold, found.flowSpeed, found.look);
        maxflowCompareDistance = isVehicleTerrain ? 1 : (int)MathF.Ceiling(flowSpeed / 3);
    }

    /// <summary>The work of one frame on ground that has changed.</summary>
    private void UpdateTerrain()
    {
        if (IsDestroyed) return;
        if (!isVehicleTerrain) MatchNeighbourHeights();
        if ((currentTerrainState & TerrainDataStates.CHECK_CONDITION) != 0) CalculateDiggingProgress(false);
        bool isMoving = false;
        if ((currentTerrainState & TerrainDataStates.DIRTY_HEIGHTMAP) != 0)
        {
            if (!isBaseTerrain && volume <= ThinnestLayer)
            {
                if (isVehicleTerrain) Unload(false);
                else MergeInto(underlyingTerrain!);
                return;
            }
            isMoving = Manager.flowActive && doesFlow && (isVehicleTerrain ? FlowInBed() : FlowOnSite());
            if (stackData.terrainCollider) KrTerrainCollider.collidersToUpdate.Enqueue(stackData.terrainCollider);
        }
        currentTerrainState &= ~(TerrainDataStates.DIRTY_HEIGHTMAP | TerrainDataStates.DIRTY_SPLATMAP | TerrainDataStates.CHECK_CONDITION);
        if (isMoving) MarkDirty(TerrainDataStates.DIRTY_HEIGHTMAP);
    }

    private static float FlowTime => Math.Clamp(Clock.UnscaledDelta, 0, 0.05f);

    private void Loosen(int x, int y)
    {
        looseFrom = new(Math.Min(looseFrom.x, Math.Max(0, x - 2)), Math.Min(looseFrom.y, Math.Max(0, y - 2)));
        looseTo = new(Math.Max(looseTo.x, Math.Min(Width, x + 3)), Math.Max(looseTo.y, Math.Min(Height, y + 3)));
        quietFrames = 0;
    }

    /// <summary>Looks at random texels of the disturbed part only, so that a heap settles as quickly on a large site as on a small one.</summary>
    private bool FlowOnSite()
    {
        int width = looseTo.x - looseFrom.x, height = looseTo.y - looseFrom.y;
        if (width <= 0) return false;
        float time = FlowTime * flowSpeed;
        for (int i = Math.Min(FlowSteps, width * height); i > 0; i--) TerrainFlow(looseFrom.x + rnd.Next(width), looseFrom.y + rnd.Next(height), time, 0);
        if (++quietFrames < FramesToRest) return true;
        (looseFrom, looseTo) = (new(int.MaxValue, int.MaxValue), new(-1, -1));
        return false;
    }

    private bool FlowInBed()
    {
        KrBulkCargoComponent bed = cargoComponent!;
        if (bed.LockFlow) return true;
        float time = FlowTime * flowSpeed, offset = MathF.Tan(bed.TiltAngle * (MathF.PI / 180)) * TERRAIN_RESOLUTION.Y * bed.tiltAngleFlowMultiplier;
        bool isMoving = false;
        for (int y = 0; y < Height; y++)
            for (int x = 0; x < Width; x++) isMoving |= TerrainFlow(x, y, time, offset);
        return isMoving;
    }

    /// <summary>Lets this layer's material slide from the highest to the lowest corner of a square; true when some did.</summary>
    /// <param name="heightOffset">Lifts the northern corners: a tipped bed.</param>
    private bool TerrainFlow(int x, int y, float deltaTime, float heightOffset)
    {
        int distance = isVehicleTerrain ? 1 : rnd.Next(maxflowCompareDistance + (int)(deltaTime * 3)) + 1;
        if (x < distance || y < distance || IsFirm(x + y * Width)) return false;
        Int2 high = default, low = default;
        float highest = float.MinValue, lowest = float.MaxValue;
        for (int i = 0; i < 4; i++)
        {
            var corner = new Int2(x - (i & 1) * distance, y - (i >> 1) * distance);
            float height = stackData.topTerrain.GetHeightAtIndex(corner.x, corner.y) + (i < 2 ? heightOffset : 0);
            if (height > highest) (highest, high) = (height, corner);
            if (height < lowest) (lowest, low) = (height, corner);
        }
        int from = high.x + high.y * Width, to = low.x + low.y * Width;
        float difference = highest - lowest;
        if (difference <= flowThreshold * distance * Steepness(from, to) || IsFirm(from)) return false;
        // More than half would make it slosh.
        float amount = MathF.Min(difference * MathF.Min(deltaTime, 0.5f), encodedColorArray[from].height);
        if (amount <= 0) return false;

        ChangeHeight(to, -ChangeHeight(from, -amount));
        encodedColorArray[from].AddState(TerrainDataState.TOUCHED);
        encodedColorArray[to].AddState(TerrainDataState.TOUCHED);
        ShowFlow(high.x, high.y);
        ShowFlow(low.x, low.y);
        if (isVehicleTerrain && heightOffset < 0.02f) KeepBelowLimit(x, y);
        return true;
    }

    private bool IsFirm(int i) => (encodedColorArray[i].state & TerrainDataState.UNDIGABLE) != 0;

    /// <summary>How much steeper than loose ground the higher texel stands. The rim of a cut is firm until something works it.</summary>
    private float Steepness(int high, int low)
    {
        if (isVehicleTerrain) return cargoComponent!.flowModficationFactor;
        TerrainDataState state = encodedColorArray[high].state;
        if ((state & TerrainDataState.HARDCORE_STEEPNESS) != 0) return 10;
        bool isRim = (state & TerrainDataState.TOUCHED) == 0 && (encodedColorArray[low].state & TerrainDataState.EXCAVATED) != 0;
        return isRim || (state & TerrainDataState.QUAD_STEEPNESS) != 0 ? 5 : 1;
    }

    private void ShowFlow(int x, int y)
    {
        UpdateHeightMap(x, y);
        UpdateSplatMap(x, y);
        MarkEdges(x, y);
        if (!isVehicleTerrain) Loosen(x, y);
    }
}

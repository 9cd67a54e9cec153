using Kr.MachineSystem;

namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>So many texels of a cell are looked at in one frame.</summary>
    private const int FlowSteps = 400;

    /// <summary>Ground that nobody has loosened breaks off only when it stands this many times steeper than a heap.</summary>
    private const float FirmSteepness = 5;

    /// <summary>The same for what juts out, such as a ridge between two cuts.</summary>
    private const float ThinSteepness = 1.7f;

    /// <summary>The same for the sides of a bored hole, which are upright: the casing holds them.</summary>
    private const float BoredSteepness = 45;

    private const TerrainDataState Bored = TerrainDataState.QUAD_STEEPNESS | TerrainDataState.HARDCORE_STEEPNESS;

    private static readonly float[] unevenness = MakeUnevenness();

    private readonly Action update;

    private bool doesFlow;
    private float flowThreshold, flowSpeed;
    private int maxflowCompareDistance = 1;

    /// <summary>What the ground is shown as: the shares of gravel, sand and asphalt.</summary>
    private Vector3 look;

    /// <summary>Texels that have been disturbed and may slide, in any order, and a mark for each that is among them.</summary>
    private int[] looseTexels = [];

    private bool[] isLoose = [];
    private int looseCount;

    /// <summary>Metres of loose material on the firm ground of the lowest layer. The other layers are loose all through.</summary>
    private float[] looseHeights = [];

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
        (doesFlow, flowThreshold, flowSpeed, look) = found is null
            ? (false, 0.2f, 10, default)
            : (found.doesFlow, found.flowThreshold, found.flowSpeed, found.look);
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
            if (stackData.terrainCollider && stackData.hasNewShape) KrTerrainCollider.collidersToUpdate.Enqueue(stackData.terrainCollider);
            stackData.hasNewShape = false;
        }
        currentTerrainState &= ~(TerrainDataStates.DIRTY_HEIGHTMAP | TerrainDataStates.DIRTY_SPLATMAP | TerrainDataStates.CHECK_CONDITION);
        if (isMoving || HasTornEdge) MarkDirty(TerrainDataStates.DIRTY_HEIGHTMAP);
    }

    private static float FlowTime => Math.Clamp(Clock.UnscaledDelta, 0, 0.05f);

    /// <summary>Has the texel looked at, and those that compare themselves with it.</summary>
    /// <param name="change">What was just laid there; negative when it was taken.</param>
    private void Loosen(int x, int y, float change)
    {
        if (isLoose.Length == 0) MakeLoose();
        ref float loose = ref looseHeights[x + y * Width];
        loose = MathF.Max(0, loose + change);
        for (int toY = Math.Min(y + 1, Height - 1); y <= toY; y++)
            for (int i = x + y * Width, to = Math.Min(x + 1, Width - 1) + y * Width; i <= to; i++) LookAt(i);
    }

    private void LookAt(int i)
    {
        if (isLoose[i]) return;
        isLoose[i] = true;
        looseTexels[looseCount++] = i;
    }

    /// <summary>What was heaped above the site before it was loaded is loose.</summary>
    private void MakeLoose()
    {
        isLoose = new bool[encodedColorArray.Length];
        looseTexels = new int[encodedColorArray.Length];
        looseHeights = new float[encodedColorArray.Length];
        for (int i = 0; i < looseHeights.Length; i++)
        {
            KrEncodedTerrainDataValue texel = encodedColorArray[i];
            if (!isBaseTerrain) looseHeights[i] = texel.height;
            else if ((texel.state & TerrainDataState.TOUCHED) != 0) looseHeights[i] = MathF.Max(0, texel.height - BaseHeight);
        }
    }

    /// <summary>Looks at some of the disturbed texels, picked at random so that no slope shows a pattern.</summary>
    private bool FlowOnSite()
    {
        float time = FlowTime * flowSpeed;
        for (int steps = FlowSteps; steps > 0 && looseCount > 0; steps--)
        {
            int picked = rnd.Next(looseCount), i = looseTexels[picked];
            looseTexels[picked] = looseTexels[--looseCount];
            isLoose[i] = false;
            for (int distance = maxflowCompareDistance; distance > 0; distance--)
            {
                if (!TerrainFlow(i % Width, i / Width, time, 0, distance)) continue;
                LookAt(i); // the shorter distances have not been compared yet
                break;
            }
        }
        return looseCount > 0;
    }

    private bool FlowInBed()
    {
        KrBulkCargoComponent bed = cargoComponent!;
        if (bed.LockFlow) return true;
        float time = FlowTime * flowSpeed;
        float offset = MathF.Tan(bed.TiltAngle * (MathF.PI / 180)) * TERRAIN_RESOLUTION.Y * bed.tiltAngleFlowMultiplier;
        bool isMoving = false;
        for (int y = 0; y < Height; y++)
            for (int x = 0; x < Width; x++) isMoving |= TerrainFlow(x, y, time, offset, 1);
        return isMoving;
    }

    /// <summary>Lets this layer's material slide from the highest to the lowest corner of a square; true when some did.</summary>
    /// <param name="heightOffset">Lifts the northern corners: a tipped bed.</param>
    /// <param name="distance">Edge of the square in texels.</param>
    private bool TerrainFlow(int x, int y, float deltaTime, float heightOffset, int distance)
    {
        if (x < distance || y < distance || IsFirm(x + y * Width)) return false;
        var (high, low, highest, difference, way) = FindSlope(x, y, heightOffset, distance);
        int from = high.x + high.y * Width, to = low.x + low.y * Width;
        bool isThin = IsThin(high, low, highest);
        float threshold = flowThreshold * way * (isThin ? ThinSteepness : Steepness(from));
        if (difference <= threshold || IsFirm(from)) return false;
        // More than half would make it slosh.
        float amount = MathF.Min(difference * MathF.Min(deltaTime, 0.5f), encodedColorArray[from].height);
        bool breaks = isThin || !isVehicleTerrain && difference > MathF.Max(threshold, flowThreshold * way * FirmSteepness);
        if (!isVehicleTerrain && !breaks) amount = MathF.Min(amount, looseHeights[from]);
        if (amount <= 0) return false;

        ChangeHeight(to, -ChangeHeight(from, -amount));
        encodedColorArray[from].AddState(breaks ? TerrainDataState.TOUCHED | TerrainDataState.EXCAVATED : TerrainDataState.TOUCHED);
        encodedColorArray[to].AddState(TerrainDataState.TOUCHED);
        ShowFlow(high.x, high.y, -amount);
        ShowFlow(low.x, low.y, amount);
        if (isVehicleTerrain && heightOffset < 0.02f) KeepBelowLimit(x, y);
        return true;
    }

    /// <summary>From the highest corner of a square, how far a way down falls, and how many texels it is long.</summary>
    private readonly record struct Slope(Int2 High, Int2 Low, float Highest, float Fall, float Length);

    /// <summary>
    /// The steepest way down, not that to the deepest corner: otherwise everything would slide along the diagonals, and heaps would be
    /// pyramids.
    /// </summary>
    private Slope FindSlope(int x, int y, float heightOffset, int distance)
    {
        Int2 high = default;
        float highest = float.MinValue;
        Vector4 heights = default;
        for (int i = 0; i < 4; i++)
        {
            heights[i] = CornerHeight(i);
            if (heights[i] <= highest) continue;
            highest = heights[i];
            high = Corner(i);
        }
        var steepest = new Slope(high, default, highest, Fall: 0, Length: 1);
        for (int i = 0; i < 4; i++)
        {
            Int2 corner = Corner(i);
            float fall = highest - heights[i], length = corner.x != high.x && corner.y != high.y ? distance * 1.4142f : distance;
            if (fall * steepest.Length > steepest.Fall * length) steepest = new(high, corner, highest, fall, length);
        }
        return steepest;

        Int2 Corner(int i) => new(x - (i & 1) * distance, y - (i >> 1) * distance);
        float CornerHeight(int i) =>
            stackData.topTerrain.GetHeightAtIndex(x - (i & 1) * distance, y - (i >> 1) * distance) + (i < 2 ? heightOffset : 0);
    }

    /// <summary>
    /// A ridge, up to two texels wide, that falls away on its other side too: it does not stand like a wall that has earth behind it.
    /// </summary>
    private bool IsThin(Int2 high, Int2 low, float height)
    {
        if (isVehicleTerrain || IsShaped(encodedColorArray[high.x + high.y * Width].state)) return false;
        int away = Math.Sign(high.x - low.x), up = Math.Sign(high.y - low.y);
        for (int i = 1; i <= 2; i++)
        {
            int x = high.x + i * away, y = high.y + i * up;
            if (x < -1 || y < -1 || x > Width || y > Height) return false;
            if (height - GetHeightFromNeighbours(x, y) > flowThreshold * ThinSteepness * i) return true;
        }
        return false;
    }

    /// <summary>
    /// Ground that a mission has shaped stands exactly as steep as it says. What a bucket has cut is excavated too, and its ridges crumble:
    /// otherwise they would be left standing all over a pit, too thin to fill a bucket.
    /// </summary>
    private static bool IsShaped(TerrainDataState state) =>
        (state & (TerrainDataState.HARDCORE_STEEPNESS | Shaped)) != 0
        || (state & (TerrainDataState.QUAD_STEEPNESS | TerrainDataState.EXCAVATED)) == TerrainDataState.QUAD_STEEPNESS;

    private bool IsFirm(int i) => (encodedColorArray[i].state & TerrainDataState.UNDIGABLE) != 0;

    /// <summary>How much steeper than loose ground the texel stands.</summary>
    private float Steepness(int i)
    {
        if (isVehicleTerrain) return cargoComponent!.flowModficationFactor;
        TerrainDataState state = encodedColorArray[i].state;
        float uneven = unevenness[i % unevenness.Length];
        return (state & Bored) == Bored ? BoredSteepness
            : (state & TerrainDataState.HARDCORE_STEEPNESS) != 0 ? 10
            : (state & TerrainDataState.QUAD_STEEPNESS) == 0 ? uneven
            : IsShaped(state) ? FirmSteepness
            : FirmSteepness * MathF.Min(1, uneven);
    }

    /// <summary>Factors on the steepness of slopes, by texel: no natural slope is quite even.</summary>
    private static float[] MakeUnevenness()
    {
        const int Size = KrTerrainManager.SITE_TERRAIN_TEXTURE_SIZE;
        var random = new FastRandom(7);
        var factors = new float[Size * Size];
        for (int i = 0; i < factors.Length; i++)
            factors[i] = 0.55f + 0.6f * Noise.Perlin(i % Size / 6f, i / Size / 6f) + 0.3f * (float)random.NextDouble();
        return factors;
    }

    private void ShowFlow(int x, int y, float change)
    {
        UpdateHeightMap(x, y);
        UpdateSplatMap(x, y, change);
        MarkEdges(x, y);
        if (isVehicleTerrain) return;
        Loosen(x, y, change);
        stackData.isProgressOld = true; // what slides is work, too
    }
}

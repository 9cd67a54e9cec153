using Kr.MachineSystem;

namespace Kr.Scene.Terrain;

/// <summary>
/// One layer of ground over a rectangle: a grid of heights and states. The lowest layer is the ground of a cell or the floor of a truck
/// bed; each other one holds material of one type that lies on the layers below it.
/// </summary>
public sealed partial class KrTerrain : KrBehaviour
{
    /// <summary>What the next update has to do.</summary>
    [Flags]
    public enum TerrainDataStates
    {
        NONE = 0,
        DIRTY_HEIGHTMAP = 1,
        DIRTY_SPLATMAP = 4,
        MATCH_NEIGHBOURS_LEFT = 8,
        MATCH_NEIGHBOURS_RIGHT = 16,
        MATCH_NEIGHBOURS_BOTTOM = 32,
        MATCH_NEIGHBOURS_TOP = 64,
        CHECK_CONDITION = 128,

        /// <summary>The layer differs from its file.</summary>
        MODIFIED = 1024,
    }

    /// <summary>The highest ground that a file can hold, in metres.</summary>
    public const float TERRAIN_HEIGHT = 650.25f;

    private static readonly FastRandom rnd = new();
    private static int terrainCount;

    public GroundType groundType;
    public SharedStackData stackData = null!;

    /// <summary>The truck bed that the material lies in; none for a cell of the world.</summary>
    public KrBulkCargoComponent? cargoComponent;

    public bool isVehicleTerrain;
    public bool isBaseTerrain;

    /// <summary>Place of the layer in its stack; 0 for the lowest.</summary>
    public byte groundStackIndex;

    public KrTerrain? underlyingTerrain, overlyingTerrain;

    /// <summary>Edge lengths in metres, of the whole and of one texel.</summary>
    public Vector2 TERRAIN_SIZE, TERRAIN_RESOLUTION;

    /// <summary>Numbers of texels along x and along z.</summary>
    public Int2 TERRAIN_TEXTURE_SIZE;

    public Int2 terrainIndex;

    /// <summary>The texels, row by row from south to north.</summary>
    public KrEncodedTerrainDataValue[] encodedColorArray = [];

    /// <summary>Sum of the heights of this layer: times <see cref="HeightToVolumeMultiplier"/> it is cubic metres.</summary>
    public double volume;

    public TerrainDataStates currentTerrainState;

    /// <summary>Shows the fixed border of a site a little lower than the land around it.</summary>
    public bool reduceLockedTerrainHeight;

    public Vector3 MinPosition => cargoComponent ? cargoComponent.minBounds : stackData.minPosition;

    public Vector3 MaxPosition => cargoComponent ? cargoComponent.maxBounds : stackData.maxPosition;

    public Vector3 MidPosition => cargoComponent ? cargoComponent.Transform.Position : stackData.midPosition;

    /// <summary>Corners of the rectangle in the world; the array is reused.</summary>
    public Vector3[] TerrainPolygon
    {
        get
        {
            Vector3[] corners = stackData.cachedTerrainPolygon;
            Vector3 min = MinPosition with { Y = 0 }, max = MaxPosition with { Y = 0 };
            corners[0] = min;
            corners[1] = min with { Z = max.Z };
            corners[2] = max;
            corners[3] = max with { Z = min.Z };
            if (cargoComponent)
                for (int i = 0; i < 4; i++) corners[i] = cargoComponent.Transform.ToWorldPoint(corners[i]);
            return corners;
        }
    }

    public KrTerrain TopTerrain => stackData.topTerrain;

    public KrTerrain BaseTerrain => stackData.baseTerrain;

    public byte StackIndex
    {
        get => groundStackIndex;
        private set
        {
            groundStackIndex = value;
            if (overlyingTerrain) overlyingTerrain.StackIndex = (byte)(value + 1);
        }
    }

    public double Volume => volume;

    public bool IsBaseTerrain => isBaseTerrain;

    /// <summary>The next save writes the cell.</summary>
    internal void MarkAsChanged() => currentTerrainState |= TerrainDataStates.MODIFIED;

    /// <summary>Some layer differs from the cell's file.</summary>
    public bool IsChanged => (currentTerrainState & TerrainDataStates.MODIFIED) != 0 || overlyingTerrain && overlyingTerrain.IsChanged;

    /// <summary>Square metres of one texel.</summary>
    public double HeightToVolumeMultiplier => (double)TERRAIN_RESOLUTION.X * TERRAIN_RESOLUTION.Y;

    public float BaseHeight => stackData.baseHeight;

    public GroundType Groundtype => groundType;

    private int Width => TERRAIN_TEXTURE_SIZE.x;

    private int Height => TERRAIN_TEXTURE_SIZE.y;

    private static KrTerrainManager Manager => KrTerrainManager.Instance;

    public static KrTerrain CreateInstance(SceneObject? parent) => new SceneObject($"Terrain{terrainCount++}", parent).Add<KrTerrain>();

    public static KrEncodedTerrainDataValue[] GetDefaultData(Int2 textureSize)
    {
        var data = new KrEncodedTerrainDataValue[textureSize.x * textureSize.y];
        Array.Fill(data, KrEncodedTerrainDataValue.GetDefault());
        return data;
    }

    public override string ToString() =>
        isVehicleTerrain ? $"Tarrain {cargoComponent}" : $"Terrain Tile {groundStackIndex} at : {terrainIndex.x} | {terrainIndex.y}";
}

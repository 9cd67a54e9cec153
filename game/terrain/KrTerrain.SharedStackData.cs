namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>What the layers that lie on each other have in common.</summary>
    public sealed class SharedStackData(KrTerrain baseTerrain, int orientation, float baseHeight)
    {
        public readonly KrTerrain baseTerrain = baseTerrain;

        /// <summary>The uppermost layer, to which all edits go.</summary>
        public KrTerrain topTerrain = baseTerrain;

        /// <summary>Degrees by which the site's mission data is turned: 0, 90, 180 or 270.</summary>
        public readonly int orientation = orientation;

        /// <summary>Height of the site.</summary>
        public readonly float baseHeight = baseHeight;

        /// <summary>The solid surface; null in beds without one.</summary>
        public KrTerrainCollider? terrainCollider;

        /// <summary>The solid surface does not know the present heights yet.</summary>
        public bool hasNewShape = true;

        /// <summary>The corners and the middle of a cell in the world, at height 0.</summary>
        public Vector3 minPosition, midPosition, maxPosition;

        /// <summary>The heights that a mission asks for; in a truck bed the heights that loads can reach.</summary>
        public float[] minimumHeights = new float[baseTerrain.encodedColorArray.Length];

        /// <summary>Room in an empty truck bed: the sum of what its texels can take.</summary>
        public double minHeightsHeightSum;

        /// <summary>The texels of the mission's condition.</summary>
        public int[] conditionIndices = [];

        /// <summary>True for the texels that belong to the mission's condition.</summary>
        public readonly bool[] isConditionTexel = new bool[baseTerrain.encodedColorArray.Length];

        /// <summary>
        /// Despite its name, true while a texel of the condition lacks the wanted state: see <see cref="KrTerrain.LacksWantedState"/>.
        /// </summary>
        public readonly bool[] stateConditionFulfilled = new bool[baseTerrain.encodedColorArray.Length];

        /// <summary>How many texels of the condition have each state, by <see cref="StateConditionEnumPositions"/>.</summary>
        public readonly int[] conditionStateFulfilledCount = new int[4];

        public TerrainConditionType currentConditionType;
        public TerrainDataState stateConditionState;
        public GroundType conditionGroundType = GroundType.SOIL;

        /// <summary>The work there was when the condition was set, in metres over all texels.</summary>
        public double conditionHeigtSum;

        /// <summary>Metres that are to be dug where it is deepest.</summary>
        public float conditionDepth;

        /// <summary>Share of the earthwork that is done, from 0 to 1.</summary>
        public float conditionDiggingProgress;

        public Routine? diggingProgressRoutine;

        /// <summary>The ground has changed since that was summed up.</summary>
        public bool isProgressOld;

        /// <summary>
        /// What the condition asks of each texel, for the picture. Blue is 0 where it asks nothing. Red and green are the target as in the
        /// height map; of a state, red tells that it is there.
        /// </summary>
        public Texture? conditionTexture;

        /// <summary>Lays that over the ground while the highlight shows it.</summary>
        public MeshRenderer? conditionIndicator;

        /// <summary>The surface as it is drawn: see <see cref="KrEncodedTerrainDataValue.GetColor()"/>.</summary>
        public readonly Texture heightMap = new(baseTerrain.TERRAIN_TEXTURE_SIZE.x, baseTerrain.TERRAIN_TEXTURE_SIZE.y, mips: false)
        {
            Name = "Ground heights", Wrap = TextureWrap.Clamp, Filter = TextureFilter.Point,
        };

        /// <summary>What lies on top: red is gravel, green sand, blue asphalt or concrete, the rest soil.</summary>
        public readonly Texture materialMap = new(baseTerrain.TERRAIN_TEXTURE_SIZE.x, baseTerrain.TERRAIN_TEXTURE_SIZE.y, mips: false)
        {
            Name = "Ground materials", Wrap = TextureWrap.Clamp, Filter = TextureFilter.Bilinear,
        };

        /// <summary>Draws the surface of the whole stack.</summary>
        public MeshRenderer? renderer;

        internal readonly Vector3[] cachedTerrainPolygon = new Vector3[4];

        /// <summary>The lowest layers of the cells around, row by row from south-west; this cell itself is in the middle.</summary>
        internal readonly KrTerrain?[] neighbours = new KrTerrain?[9];
    }
}

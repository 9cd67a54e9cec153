namespace Kr.Scene.Terrain;

public sealed partial class KrTerrainManager
{
    /// <summary>How ground of one type looks and slides.</summary>
    public sealed class GroundTypeProperties
    {
        public static readonly GroundTypeProperties[] Standard =
        [
            new(GroundType.SOIL, 0.17f, Vector3.Zero),
            new(GroundType.SOIL_CARGO, 0.17f, Vector3.Zero),
            new(GroundType.GRAVEL, 0.14f, Vector3.UnitX),
            new(GroundType.GRAVEL_CARGO, 0.14f, Vector3.UnitX),
            new(GroundType.SAND, 0.12f, Vector3.UnitY),
            new(GroundType.SAND_CARGO, 0.12f, Vector3.UnitY),
            new(GroundType.ASPHALT_HOT_CARGO, 0.17f, Vector3.UnitZ),
            new(GroundType.ASPHALT_OLD_CARGO, 0.16f, Vector3.UnitZ),
            new(GroundType.CONCRETE, 0.2f, Vector3.UnitZ) { doesFlow = false },
        ];

        public GroundTypeProperties(GroundType groundType, float flowThreshold, Vector3 look) =>
            (this.groundType, this.flowThreshold, this.look) = (groundType, flowThreshold, look);

        public GroundType groundType;

        /// <summary>Pictures of the ground for the interface and for fill planes; the ground itself is painted by its shader.</summary>
        public Texture? textureStandard, textureCompacted, textureExcavated;

        public bool doesFlow = true;

        /// <summary>Metres by which a texel may stand above its neighbour before it slides.</summary>
        public float flowThreshold;

        /// <summary>Share of a difference that slides in a second. Above 10 it would slosh on slow computers.</summary>
        public float flowSpeed = 8;

        /// <summary>Shares of gravel, sand and asphalt in what is shown; the rest is soil.</summary>
        public Vector3 look;
    }
}

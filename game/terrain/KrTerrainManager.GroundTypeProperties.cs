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

        public GroundTypeProperties(GroundType groundType, float flowThreshold, Vector3 look)
        {
            (this.groundType, this.flowThreshold, this.look) = (groundType, flowThreshold, look);
            textureStandard = new Texture(1, 1, mips: false) { Name = groundType.ToString(), Filter = TextureFilter.Point };
            textureStandard.Pixels = [(byte)(look.X * 255), (byte)(look.Y * 255), (byte)(look.Z * 255), 255];
        }

        public GroundType groundType;

        /// <summary>A texture of one pixel with <see cref="look"/>, for fill planes.</summary>
        public readonly Texture textureStandard;

        public bool doesFlow = true;

        /// <summary>Metres by which a texel may stand above its neighbour before it slides.</summary>
        public float flowThreshold;

        /// <summary>Share of a difference that slides in a second. Above 10 it would slosh on slow computers.</summary>
        public float flowSpeed = 8;

        /// <summary>Shares of gravel, sand and asphalt in what is shown; the rest is soil.</summary>
        public Vector3 look;
    }
}

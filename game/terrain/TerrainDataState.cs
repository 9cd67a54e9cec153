namespace Kr.Scene.Terrain;

/// <summary>What has been done to a texel of ground, and what may be done to it.</summary>
[Flags]
public enum TerrainDataState : ushort
{
    NONE = 0,

    /// <summary>Worked by a machine, or slid there by itself.</summary>
    TOUCHED = 1,
    COMPACTED = 2,

    /// <summary>Stands five times as steep as loose ground.</summary>
    QUAD_STEEPNESS = 4,
    EXCAVATED = 8,
    RIPPED = 16,

    /// <summary>The fixed border of a site: shown at the site's height whatever happens to it.</summary>
    LOCKERINO = 32,

    /// <summary>Stands ten times as steep as loose ground. With <see cref="QUAD_STEEPNESS"/> it is upright, as round a bore.</summary>
    HARDCORE_STEEPNESS = 64,

    /// <summary>Can't be dug, never slides, and can be heaped 2.5 m high at most.</summary>
    UNDIGABLE = 32768,
}

using System.Numerics;

namespace Kr.Engine;

/// <summary>A thing that may stand before what the player looks at, and fades then.</summary>
/// <remarks>Thousands are asked in each frame, so what they are asked is no interface: its calls take several times as long.</remarks>
public abstract class FadingComponent : Component
{
    /// <summary>Its looks with a gap, instead of a value from 0 to 1.</summary>
    internal const float WithGap = 2;

    /// <summary>From 0 to 1 while it fades, and up to 2 while a gap opens in it. Its shadow stays.</summary>
    public float Shown { get; set; } = 1;

    /// <summary>
    /// The player looks at it: it never fades before his machine, and its leaves keep their shape beside that. One that
    /// <see cref="CarriesThings"/> may still have a gap.
    /// </summary>
    public bool IsCarried { get; set; }

    /// <summary>What lies on it, or is built on it, would stay in the air. So it never vanishes, but has a gap.</summary>
    public virtual bool CarriesThings { get; set; }

    /// <summary>False for what is switched off, lies on the ground, or belongs to what the player looks at.</summary>
    internal abstract bool IsDrawn { get; }

    /// <summary>Its middle in the world and, in W, how far it reaches.</summary>
    internal abstract Vector4 Place { get; }

    /// <summary>Such as a lamp: high, and thin enough to be overlooked from afar.</summary>
    internal virtual bool IsPost => false;

    /// <summary>Whether it is all around a place, or too large to vanish.</summary>
    internal abstract bool Surrounds(Vector3 place);

    /// <summary>Whether a place is on top of it, such as on a roof.</summary>
    internal abstract bool Bears(Vector3 place);

    /// <summary>Whether a line passes it at less than some metres to the side.</summary>
    internal abstract bool Crosses(Vector3 from, Vector3 to, float beside);
}

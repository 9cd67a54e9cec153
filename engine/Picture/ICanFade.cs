using System.Numerics;

namespace Kr.Engine;

/// <summary>A thing that may stand before what the player looks at.</summary>
internal interface ICanFade
{
    /// <summary>Its looks while a gap goes through it, instead of a value from 0 to 1.</summary>
    const float WithGap = 2;

    /// <summary>False for what is switched off, lies on the ground, or belongs to what the player looks at.</summary>
    bool IsDrawn { get; }

    /// <summary>From 0 to 1 while it fades. Its shadow stays.</summary>
    float Shown { get; set; }

    /// <summary>Its middle in the world and, in W, how far it reaches.</summary>
    Vector4 Place { get; }

    /// <summary>Whether it is all around a place, or too large to vanish.</summary>
    bool Surrounds(Vector3 place);

    /// <summary>Whether a place is on top of it, such as on a roof.</summary>
    bool Bears(Vector3 place);

    /// <summary>Whether a line passes it at less than some metres to the side.</summary>
    bool Crosses(Vector3 from, Vector3 to, float beside);
}

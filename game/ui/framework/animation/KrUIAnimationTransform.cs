/*
 * Blends an element's local position, rotation and scale between the states of a
 * KrUIAnimationControl, each only if its flag is set. StoreDefaultValues takes the default look
 * from the live transform. FindProperties builds the properties, and converts the turns from
 * degrees to quaternions on the way.
 */
namespace Kr.UI;

/// <summary>Moves, turns and scales an element.</summary>
public sealed class KrUIAnimationTransform : KrUIAnimation
{
    public required Transform transform;

    [Unused] public bool animatePosition;
    public Vector3 defaultPosition, highlightPosition, disabledPosition;

    /// <summary>The turns of the states are given in degrees.</summary>
    [Unused] public bool animateRotation;
    /// <summary>
    /// Needs no conversion from degrees, as it is copied straight from the transform's own
    /// rotation.
    /// </summary>
    public Quaternion defaultRotQuaternion;
    [Unused] public Vector3 highlightRotation, disabledRotation;

    public bool animateScale;
    /// <summary>
    /// Scales start at one and positions at zero: without values set, a highlight brings the scale
    /// to 1, but moves the element to its parent's origin.
    /// </summary>
    public Vector3 defaultScale, highlightScale = Vector3.One, disabledScale = Vector3.One;

    /// <summary>
    /// Filled only by FindProperties, and only when animateRotation is set.
    /// </summary>
    private Quaternion highlightRotQuaternion, disabledRotQuaternion;

    public override AnimationType AniType => AnimationType.Transform;

    protected override EngineObject? Target => transform.Object;

    public override void InitAnimation()
    {
        // Only logs; the base setup runs all the same, with no property to move.
        if (!animatePosition && !animateRotation && !animateScale) Log.Error("UI: Transform Animation not properly set up");
        base.InitAnimation();
    }

    public override void StoreDefaultValues()
    {
        defaultPosition = transform.LocalPosition;
        defaultRotQuaternion = transform.LocalRotation;
        defaultScale = transform.LocalScale;
    }

    private protected override IEnumerable<Property> FindProperties()
    {
        if (animatePosition)
            yield return new Property<Vector3>(() => transform.LocalPosition, v => transform.LocalPosition = v,
                s => Choose(s, defaultPosition, highlightPosition, disabledPosition), Vector3.Lerp);
        if (animateRotation)
        {
            // Converted once per enumeration, so a later change to highlightRotation has no effect
            // until FindProperties runs again. Positions and scales are read from their fields at
            // each call.
            highlightRotQuaternion = Turn.Euler(highlightRotation.X, highlightRotation.Y, highlightRotation.Z);
            disabledRotQuaternion = Turn.Euler(disabledRotation.X, disabledRotation.Y, disabledRotation.Z);
            yield return new Property<Quaternion>(() => transform.LocalRotation, v => transform.LocalRotation = v,
                s => Choose(s, defaultRotQuaternion, highlightRotQuaternion, disabledRotQuaternion), Quaternion.Lerp);
        }
        if (animateScale)
            yield return new Property<Vector3>(() => transform.LocalScale, v => transform.LocalScale = v,
                s => Choose(s, defaultScale, highlightScale, disabledScale), Vector3.Lerp);
    }
}

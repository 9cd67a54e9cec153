/*
 * Gives the player two kinds of cue: coloured meshes handed to KrVisualFxSystem, and world-space
 * arrows that the part makes and destroys itself. RememberRestPose must run while the part stands
 * at rest, because HighlightRetractionState later rebuilds the green mesh from that stored pose
 * and the machine's current one. The red chain uses the live renderers instead. Arrows go through
 * DirectionIndicator, which keeps one per direction and places it by the template's numbers or,
 * without them, by the joint's axes and the mesh's bounds.
 */
using Kr.UI;
using Kr.VisualFx;

namespace Kr.MachineSystem;

// Shows the player a part, where it should be, and which way to move it.
public partial class KrMovementComponent
{
    /// <summary>An arrow for this direction is shown.</summary>
    public bool positiveDirectionIndicatorActive, negativeDirectionIndicatorActive;

    private SceneObject? positiveDirectionIndicator, negativeDirectionIndicator;

    // Where the mesh is on the machine at rest.
    private Vector3 initialHighlighMeshPosition;
    private Quaternion initialHighlighMeshRotation = Quaternion.Identity;

    /// <summary>
    /// Stores the pose relative to the main body, so it stays valid wherever the machine goes: with
    /// the body at 90 degrees and the mesh at 120 about the same upright axis, 30 is kept, and a
    /// body at 200 later gives 230.
    /// </summary>
    private void RememberRestPose()
    {
        if (!hasHighlightMesh || !highlightMesh || machine.MainTransform is not { } main) return;
        initialHighlighMeshPosition = main.ToLocalPoint(highlightMesh.Transform.Position);
        initialHighlighMeshRotation = Quaternion.Inverse(main.Rotation) * highlightMesh.Transform.Rotation;
    }

    /// <summary>Shows the part and all that carry it in red.</summary>
    public void HighlightChain()
    {
        if (!hasHighlightMesh || !KrVisualFxSystem.Instance) return;
        // A parent without a highlight mesh is skipped, but the walk goes on to the parts above
        // it.
        for (KrMovementComponent? part = this; part; part = part.parent)
            if (part.hasHighlightMesh)
                KrVisualFxSystem.Instance.RegisterComponentHighlightMesh(part.highlightMesh, KrHighlightControl.HighlightColor.Red);
        KrVisualFxSystem.Instance.ActivateComponentHighlighting();
    }

    /// <summary>Shows in green where the part should be for the machine to drive.</summary>
    public virtual void HighlightRetractionState()
    {
        Mesh? mesh = highlightMesh ? highlightMesh.Mesh : null;
        if (!mesh || !KrVisualFxSystem.Instance || machine.MainTransform is not { } main) return;
        Matrix4x4 at = Matrix4x4.CreateFromQuaternion(main.Rotation * initialHighlighMeshRotation);
        at.Translation = main.ToWorldPoint(initialHighlighMeshPosition);
        KrVisualFxSystem.Instance.RegisterComponentHighlightMesh(mesh, at, KrHighlightControl.HighlightColor.Green);
    }

    /// <summary>Shows an arrow that tells the player to move the part this way, or takes it away.</summary>
    public void DirectionIndicator(bool positive, bool show)
    {
        // Without a mesh to place the arrow by, the flags also stay as they were.
        if (!hasHighlightMesh || !highlightMesh) return;
        // Both refs alias the fields themselves, so the assignments below change the chosen
        // direction only.
        ref SceneObject? indicator = ref positive ? ref positiveDirectionIndicator : ref negativeDirectionIndicator;
        ref bool isActive = ref positive ? ref positiveDirectionIndicatorActive : ref negativeDirectionIndicatorActive;
        // The old arrow goes first even when showing again, otherwise repeated calls would leave
        // arrows behind that no field refers to.
        if (indicator) indicator.Destroy();
        indicator = show ? CreateIndicator(positive, highlightMesh) : null;
        isActive = show;
    }

    private SceneObject CreateIndicator(bool positive, MeshRenderer mesh)
    {
        var place = new UiRect();
        var indicator = new SceneObject("DirectionIndicator" + (positive ? "Positive" : "Negative"), Object, place);
        place.SizeDelta = Vector2.One;
        indicator.Add<Canvas>(canvas => canvas.Space = CanvasSpace.World);
        indicator.Add<Image>(image =>
        {
            image.Sprite = Icons.Find("x75_MovementComponent_Arrow");
            image.Color = KrUIHelper.COLOR_HIGHLIGHT_GREEN;
        });
        if (hasDirectionIndicatorPosition) PlaceByTemplate(place, positive, mesh.Transform);
        else PlaceBesidePart(place, positive, mesh);
        return indicator;
    }

    private void PlaceByTemplate(Transform indicator, bool positive, Transform mesh)
    {
        (Vector3 position, Vector3 rotation, float scale) = positive
            ? (positiveDirectionIndicatorPosition, positiveDirectionIndicatorRotation, positiveDirectionIndicatorScale)
            : (negativeDirectionIndicatorPosition, negativeDirectionIndicatorRotation, negativeDirectionIndicatorScale);
        indicator.SetPose(mesh.ToWorldPoint(position), mesh.Rotation * Turn.Euler(rotation));
        indicator.LocalScale = new(scale);
    }

    /// <summary>
    /// Needs a joint, since the direction comes from its axes, turned from the part's own space
    /// into the world.
    /// </summary>
    private void PlaceBesidePart(Transform indicator, bool positive, MeshRenderer mesh)
    {
        Vector3 local = joint!.Axis;
        Vector3 along = Vector3.Normalize(Transform.ToWorldDirection(local));
        Vector3 up = Vector3.Normalize(Transform.ToWorldDirection(joint.SecondaryAxis));
        // True when no component of the axis is negative: (1, 0, 0) gives true, (-1, 0, 0) false.
        // It swaps the sides of the two arrows on a limited turning part.
        bool isTurned = local is { X: >= 0, Y: >= 0, Z: >= 0 };
        int side = positive ? 1 : -1;
        Bounds bounds = mesh.WorldBounds;
        // Sliding parts get the arrow beyond half their longest side: an extent of 1.5 puts it 1.9
        // from the centre. Without limits, both arrows of a turning part sit 0.5 up and 0.2 apart.
        Vector3 offset = !Turns ? along * ((bounds.Extents.GetHighestComponent() + 0.4f) * side)
            : hasLimits ? up * (isTurned ? -0.5f * side : 0.5f * side)
            : up * 0.5f + along * (0.1f * side);
        // For a limited turning part the roll matches the offset: 0 at +0.5 along the up axis, 180
        // at -0.5.
        float roll = !Turns || !hasLimits ? 90 * side : positive != isTurned ? 0 : 180;
        indicator.SetPose(bounds.Center + offset, mesh.Transform.Rotation * Turn.Euler(0, 90, roll));
    }
}

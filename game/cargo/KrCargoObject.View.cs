using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr;

// What the manager asks of every piece in each frame, and what the player sees of it.
public sealed partial class KrCargoObject
{
    /// <summary>Metres, for pieces without a solid box.</summary>
    private const float UnknownRadius = 20;

    /// <summary>Metres by which a piece may be out of the picture while its shadow is still in it.</summary>
    private const float ShadowReach = 8;

    private Vector3 lastPosition;
    private Vector3 currentPosition;
    private List<MeshRenderer>? cachedRenderer;
    private bool renderObject = true;
    private float cachedTestSphere = -1;

    public bool RendererEnabled
    {
        get => renderObject;
        set
        {
            if (renderObject == value) return;
            renderObject = value;
            cachedRenderer ??= Object.GetAllInChildren<MeshRenderer>(includeInactive: true);
            foreach (MeshRenderer part in cachedRenderer) part.Enabled = value;
        }
    }

    /// <summary>Off its truck, the piece never fades, nor does what lies in it: somebody works with it. It may have a gap.</summary>
    /// <param name="place">What the piece hangs on.</param>
    private void FadeWith(Transform? place)
    {
        PartedMesh? truck = KrMachineBatchComponent.FindCarrier(place);
        foreach (MeshRenderer part in Object.GetAllInChildren<MeshRenderer>(includeInactive: true))
        {
            part.Carrier = truck;
            part.IsCarried = true;
        }
    }

    /// <summary>A piece that stands somewhere has a gap where it hides the hook or a machine. What hangs on the hook is whole.</summary>
    private void HaveGap(bool isStanding)
    {
        foreach (MeshRenderer part in Object.GetAllInChildren<MeshRenderer>(includeInactive: true)) part.CarriesThings = isStanding;
    }

    /// <summary>Whether the piece has moved since the last time somebody asked.</summary>
    public bool HasMoved()
    {
        currentPosition = Transform.Position;
        bool hasMoved = currentPosition != lastPosition;
        lastPosition = currentPosition;
        return hasMoved;
    }

    /// <summary>Draws the piece only while the camera may see it.</summary>
    public void CheckFrustum(KrCameraFrustum frustum)
    {
        if (cachedTestSphere < 0) cachedTestSphere = FindRadius() + ShadowReach;
        RendererEnabled = frustum.IsSphereInFrustum(currentPosition, cachedTestSphere);
    }

    private float FindRadius()
    {
        foreach (BoxCollider box in Object.GetAllInChildren<BoxCollider>(includeInactive: true))
            if (!box.IsTrigger) return box.GetShpereRadius();
        Log.Warning("Didn't found any physics box collider on this CargoObject.", this);
        return UnknownRadius;
    }

    /// <summary>Points the piece out to the player, or only gets it ready for that.</summary>
    public void HighlightCargo(KrHighlightControl.HighlightColor color, bool onlyRegister)
    {
        KrVisualFxSystem effects = KrVisualFxSystem.Instance;
        if (!mainMeshFilter || !effects) return;
        effects.RegisterComponentHighlightMesh(mainMeshFilter, color);
        if (!onlyRegister) effects.ActivateComponentHighlighting();
    }

    /// <summary>Shows how the piece would stand at a place.</summary>
    internal void DrawGhost(Vector3 place, Quaternion turn)
    {
        if (!mainMeshFilter || !mainMeshFilter.Mesh || KrCargoManager.indicatorMaterial is not { } ghost) return;
        Draw.Mesh(mainMeshFilter.Mesh, Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(place), ghost);
    }
}

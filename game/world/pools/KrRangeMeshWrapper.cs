using System.Collections;

namespace Kr.Pooling;

/// <summary>Shows something in the scene only while the camera is near it, or within an area.</summary>
public sealed class KrRangeMeshWrapper
{
    public enum CheckMethod { Radius = 0, Polygon = 1 }

    public enum ActivateMethod { RenderToggle = 0, ResourceLoad = 1 }

    /// <summary>Seconds for which a loaded mesh is kept after the camera has left.</summary>
    private const float UnloadTime = 60;

    private readonly CheckMethod checkMethod;
    private readonly ActivateMethod activateMethod;
    private readonly float distance;
    private readonly Vector3[] checkPoly;
    private readonly MeshRenderer[] renderer;
    private readonly Vector3 checkPosition;
    private readonly string resourcePath;
    private readonly bool cullBack;
    private Vector3 lastPosition;
    private Bounds meshBounds;
    private float unloadTimer;
    private bool isLoading, isLoaded, isInRange, isVisible;

    private KrRangeMeshWrapper(MeshRenderer[] renderer, ActivateMethod activateMethod, CheckMethod checkMethod, float distance,
        Vector3[] checkPoly, Vector3 checkPosition, string resourcePath, bool cullBack)
    {
        (this.renderer, this.activateMethod, this.checkMethod) = (renderer, activateMethod, checkMethod);
        (this.distance, this.checkPoly, this.checkPosition) = (distance, checkPoly, checkPosition);
        (this.resourcePath, this.cullBack) = (resourcePath, cullBack);
        foreach (MeshRenderer part in renderer) part.Object.Layer = (int)Persistence.KRCullingLayer.StaticTerrain;
        EnableRenderer(KrAdministration.IsCaptureMode);
        if (resourcePath.Length > 0)
        {
            if (KrAdministration.IsCaptureMode) KrPoolManager.Instance.StartRoutine(LoadMesh());
            return;
        }
        isLoaded = true;
        meshBounds = renderer[0].WorldBounds;
    }

    public static KrRangeMeshWrapper CreateToggleWithDistance(MeshRenderer[] renderer, float distance, Vector3 checkPosition,
        bool cullBack) =>
        new(renderer, ActivateMethod.RenderToggle, CheckMethod.Radius, distance, [], checkPosition, "", cullBack);

    public static KrRangeMeshWrapper CreateToggleWithArea(MeshRenderer[] renderer, Vector3[] poly, Vector3 checkPosition, bool cullBack) =>
        new(renderer, ActivateMethod.RenderToggle, CheckMethod.Polygon, 0, poly, checkPosition, "", cullBack);

    public static KrRangeMeshWrapper CreateLoadWithDistance(MeshRenderer[] renderer, float distance, string path, Vector3 checkPosition,
        bool cullBack) =>
        new(renderer, ActivateMethod.ResourceLoad, CheckMethod.Radius, distance, [], checkPosition, path, cullBack);

    public static KrRangeMeshWrapper CreateLoadWithArea(MeshRenderer[] renderer, Vector3[] poly, string path, Vector3 checkPosition,
        bool cullBack) =>
        new(renderer, ActivateMethod.ResourceLoad, CheckMethod.Polygon, 0, poly, checkPosition, path, cullBack);

    /// <summary>Looks where the camera is, and loads or drops the mesh.</summary>
    public void CheckInRange(Vector3 position, float deltaTime)
    {
        if (Vector3.DistanceSquared(position, lastPosition) >= 1)
        {
            lastPosition = position;
            isInRange = checkMethod == CheckMethod.Polygon
                ? KrMath.PointInPolygon(checkPoly, position) : KrUtil.InRadius(checkPosition, position, distance);
        }
        if (activateMethod == ActivateMethod.RenderToggle) return;
        if (isInRange)
        {
            unloadTimer = UnloadTime;
            if (!isLoaded && !isLoading) KrPoolManager.Instance.StartRoutine(LoadMesh());
            return;
        }
        unloadTimer -= deltaTime;
        if (unloadTimer <= 0) UnloadResource();
    }

    public void CheckVisibility(KrCameraFrustum frustum)
    {
        bool isSeen = isInRange && (!cullBack || isLoaded && frustum.IsAABBInFrumstum(meshBounds));
        if (isSeen != isVisible) EnableRenderer(isSeen);
    }

    public void EnableRenderer(bool value)
    {
        foreach (MeshRenderer part in renderer) part.Enabled = value;
        isVisible = value;
    }

    public void DisableRenderer() => EnableRenderer(false);

    public void UnloadResource()
    {
        if (!renderer[0].Mesh) return;
        renderer[0].Mesh = null;
        Resources.Release<Mesh>(resourcePath);
        isLoaded = false;
    }

    /// <summary>A mesh that does not exist is not tried again.</summary>
    private IEnumerator LoadMesh()
    {
        isLoading = true;
        AssetLoad<Mesh> load = Resources.LoadAsync<Mesh>(resourcePath);
        yield return load;
        if (load.Result is not { } mesh)
        {
            Log.Error($"Failed to load Mesh at path '{resourcePath}'!");
            yield break;
        }
        renderer[0].Mesh = mesh;
        meshBounds = renderer[0].WorldBounds;
        EnableRenderer(isInRange); // the camera may have left meanwhile
        isLoaded = true;
        isLoading = false;
    }
}

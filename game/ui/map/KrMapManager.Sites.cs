using Kr.Mission;

namespace Kr.UI;

// Each building site as it is now: waste land, or what a mission has left there. While something is built the real ground is seen.
public sealed partial class KrMapManager
{
    private const string MeshFolder = "_MapMeshes/";

    /// <summary>One mesh must not grow larger.</summary>
    private const int MostVertices = 60_000;

    private readonly List<SceneObject> cSites = [];

    private void ShowSites()
    {
        if (!KrConstructionSiteManager.Instance) return;
        var batch = new KrMeshBatch();
        foreach (KrConstructionSite site in KrConstructionSiteManager.Instance.sites)
        {
            if (!site.Enabled || FindMesh(site, out bool isPlaced) is not { } mesh) continue;
            if (batch.VertexCount + mesh.Vertices.Length > MostVertices) Show(batch);
            Quaternion turn = isPlaced ? Quaternion.Identity : site.Transform.Rotation;
            batch.Add(mesh, Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(site.Transform.Position));
        }
        Show(batch);
    }

    /// <summary>Shows what has been gathered and empties the batch.</summary>
    private void Show(KrMeshBatch batch)
    {
        if (batch.VertexCount == 0) return;
        var sites = new SceneObject("CSites", Object);
        sites.Add<MeshRenderer>(part =>
        {
            part.Mesh = batch.Take("CSites");
            part.Material = constructionSiteMaterial;
        });
        cSites.Add(sites);
    }

    private void RemoveSites()
    {
        foreach (SceneObject sites in cSites) sites.Destroy();
        cSites.Clear();
    }

    /// <param name="site">Locked ones are shown unless they say otherwise.</param>
    /// <param name="isPlaced">The mesh was made for just this site, and is turned already.</param>
    internal static Mesh? FindMesh(KrConstructionSite site, out bool isPlaced)
    {
        isPlaced = false;
        if (site.IsLocked && (!site.preStateWhenLocked || site.blockMapPreStateWhenLocked)) return null;
        if (site.state == KrConstructionSiteState.Construction) return null;
        bool isFinal = site.state == KrConstructionSiteState.Final;
        string own = MeshFolder + (isFinal ? "Final/" + site.finishedMissionId : "Pre/" + site.siteID);
        if (Resources.Exists<Mesh>(own))
        {
            isPlaced = !isFinal;
            return Resources.Load<Mesh>(own);
        }
        string usual = $"{MeshFolder}Final/Fallback_{site.xLength}x{site.zLength}";
        return Resources.Exists<Mesh>(usual) ? Resources.Load<Mesh>(usual) : null;
    }
}

using System.Collections;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Shading;
using Kr.Sound;
using Kr.TrafficSystem;
using Kr.VisualFx;

namespace Kr.UI;

/// <summary>
/// Turns the world into a map and back. While the map is open the game stands still and is seen from high above, always in the light of
/// noon; a simple model of the country, of its building sites and of the player's machines stands in for the real ones.
/// </summary>
public sealed class KrMapManager : KrManager<KrMapManager>, IKrLoadingPart
{
    /// <summary>Far out of the reach of every lamp.</summary>
    private static readonly Vector4 overNineThousand = new(9001, 9002, 9003, 0);

    /// <summary>Template of what the map shows besides the world itself. Empty where there is none.</summary>
    public string resourcesPath = "";

    /// <summary>Names of scene objects that the map's model replaces.</summary>
    [Unused] public string[] staticTerrainNames = [];

    /// <summary>For building sites, and for the road blocks between the stages.</summary>
    public Material? constructionSiteMaterial, barrierMaterial;

    /// <summary>Where the map tells how a stage is opened, by the stage's number less one.</summary>
    public Vector3[] mapInfoPoints = [new(-265, 40, -363), new(834, 51, 283), new(-558, 51, 602)];

    private readonly List<SceneObject> staticTerrainMeshs = [];
    private readonly Dictionary<MeshRenderer, Material?> constructionSiteBarrierMaterials = [];
    private SceneObject? loadedTemplate;
    private bool staticReferencesSet, hadBirds;

    /// <summary>Metres above a machine from which the map's ground is looked for, and how far down.</summary>
    private const float SearchHeight = 50, SearchDepth = 100;

    private static readonly Color32 boxColor = new(41, 128, 185);

    private const string MeshFolder = "_MapMeshes/";

    /// <summary>One mesh must not grow larger.</summary>
    private const int MostVertices = 60_000;

    private readonly List<SceneObject> cSites = [];

    /// <summary>The world is shown as a map.</summary>
    public bool MapActive { get; private set; }

    public override IEnumerator Init()
    {
        yield return null;
    }

    public override IEnumerator Stop()
    {
        if (MapActive) EnableMap(enable: false, sound: false);
        staticReferencesSet = false;
        yield return null;
    }

    void IKrLoadingPart.OnSceneStands() => AssignStaticSceneElements();

    /// <summary>Finds what the map's model replaces, once for each world.</summary>
    public void AssignStaticSceneElements()
    {
        if (KrAdministration.IsOnTestTrack || staticReferencesSet) return;
        staticTerrainMeshs.Clear();
        foreach (string name in staticTerrainNames)
        {
            if (SceneObject.Find(name) is { } found) staticTerrainMeshs.Add(found);
            else Log.Error("MapManager: Assigning stuff failed, Mapview will not work as expected! " + name);
        }
        staticReferencesSet = true;
    }

    [Unused] public void ToggleMapMode() => EnableMap(!MapActive, sound: true);

    /// <summary>Nothing happens before the game has started.</summary>
    public void EnableMap(bool enable, bool sound)
    {
        if (!KrAdministration.GameStarted && !MapActive) return;
        KrEvents.MapToggle.Fire(this, new(enable));
        MapActive = enable;
        KrAdministration.SetGamePaused(enable);
        if (KrCameraManager.Instance) KrCameraManager.Instance.EnableMapCamera(enable);
        foreach (SceneObject part in staticTerrainMeshs)
            if (part) part.SetActive(!enable);
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.SetMapLight(enable);
        ShowLife(!enable);
        ShaderGlobals.Values.Set(KrShaderIdCache.playerLightPos, overNineThousand);
        float unlocked = (float)KrProfileManager.ActiveProfile.PlayerUnlockedEvoStageBarriers;
        constructionSiteMaterial?.Values.Set(KrShaderIdCache.evoUnlocked, unlocked);
        ColorEvobarriers(enable);
        if (enable) ShowModel();
        else RemoveModel();
        if (sound) KrSoundManager.PlayUISound(enable ? KrUISoundId.MAP_ZOOM_OUT : KrUISoundId.MAP_ZOOM_IN);
    }

    /// <summary>There are no birds and no people on a map.</summary>
    private void ShowLife(bool isShown)
    {
        if (KrAgentManager.MasterParent is { } people) people.SetActive(isShown);
        if (!isShown) hadBirds = Boids.Active;
        Boids.Active = isShown && hadBirds;
    }

    private void ShowModel()
    {
        if (resourcesPath.Length == 0 || Resources.Create(resourcesPath, parent: Object) is not { } model) return;
        loadedTemplate = model;
        foreach (KrMapStageVeil veil in model.GetAllInChildren<KrMapStageVeil>(includeInactive: true)) veil.Refresh();
        LoadMapMachines();
        SetActiveMachinesActive(false);
        ShowSites();
    }

    private void RemoveModel()
    {
        SetActiveMachinesActive(true);
        RemoveSites();
        if (loadedTemplate) loadedTemplate.Destroy();
        loadedTemplate = null;
    }

    /// <summary>From high above, a road block is only seen when it stands out.</summary>
    private void ColorEvobarriers(bool mapEnable)
    {
        if (mapEnable && constructionSiteBarrierMaterials.Count == 0 && KrLocationManager.Instance)
            foreach (SceneObject? barriers in (ReadOnlySpan<SceneObject?>)[KrLocationManager.Instance.evo1Barries,
                KrLocationManager.Instance.evo2Barries])
                if (barriers)
                    foreach (MeshRenderer part in barriers.GetAllInChildren<MeshRenderer>(includeInactive: true))
                        constructionSiteBarrierMaterials[part] = part.Material;
        foreach (var (part, own) in constructionSiteBarrierMaterials)
            if (part) part.Material = mapEnable ? barrierMaterial ?? constructionSiteMaterial ?? own : own;
        if (!mapEnable) constructionSiteBarrierMaterials.Clear();
    }

    // Plain models stand on the map in place of the machines.

    private static List<KrMachine.MachineData> Machines => KrMachineManager.Instance ? KrMachineManager.Instance.ActiveMachineData : [];

    private void LoadMapMachines()
    {
        MeshCollider? ground = loadedTemplate!.GetInChildren<MeshCollider>();
        if (!ground) Log.Info("No Mesh Collider for Map found");
        foreach (KrMachine.MachineData machine in Machines)
            if (machine.IsInstantiated && machine.machineInstance is { } real && real)
                LoadMapMachine(machine, StandOn(ground, machine, real.GetPosition()), real.GetRotation());
    }

    private void LoadMapMachine(KrMachine.MachineData machine, Vector3 position, Quaternion rotation)
    {
        string path = $"KrVehiclesMap/{machine.machineID}_MapDummy";
        SceneObject? dummy = Resources.Exists<Template>(path) ? Resources.Create(path) : MakeBox(machine, path);
        if (!dummy) return;
        dummy.Transform.SetParent(loadedTemplate!.Transform);
        dummy.Transform.SetPose(position, rotation);
    }

    private SceneObject MakeBox(KrMachine.MachineData machine, string path)
    {
        Log.Warning($"There is no {path}: the map shows a box.");
        Vector3 size = machine.triggerSize;
        string name = machine.machineID.ToString();
        var box = new SceneObject(name);
        MeshRenderer? other = loadedTemplate!.GetInChildren<MeshRenderer>();
        box.Add<MeshRenderer>(part =>
        {
            part.Mesh = KrMeshCreator.CubeCenterBottom(size.X, size.Y, size.Z, name, boxColor);
            part.Material = constructionSiteMaterial ?? (other ? other.Material : null);
        });
        return box;
    }

    /// <summary>Where the model has a ground of its own, machines stand on that.</summary>
    private static Vector3 StandOn(MeshCollider? ground, KrMachine.MachineData machine, Vector3 place)
    {
        if (!ground) return place;
        var hits = new List<RayHit>();
        Physics.RaycastAll(place + Vector3.UnitY * SearchHeight, -Vector3.UnitY, hits, SearchDepth);
        foreach (RayHit hit in hits)
            if (hit.Collider == ground) return hit.Point;
        Log.Info($"RayCast for Machine: {machine.machineID} didn't hit a thing, using old position");
        return place;
    }

    private static void SetActiveMachinesActive(bool value)
    {
        foreach (KrMachine.MachineData machine in Machines)
            if (machine.machineInstance is { } real && real) real.SetMapModeActive(!value);
    }

    // Each building site as it is now: waste land, or what a mission has left there. While something is built the real ground is seen.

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

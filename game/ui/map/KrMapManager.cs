using System.Collections;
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
public sealed partial class KrMapManager : KrManager<KrMapManager>, IKrLoadingPart
{
    /// <summary>Far out of the reach of every lamp.</summary>
    private static readonly Vector4 overNineThousand = new(9001, 9002, 9003, 0);

    /// <summary>Template of what the map shows besides the world itself. Empty where there is none.</summary>
    public string resourcesPath = "";

    /// <summary>Names of scene objects that the map's model replaces.</summary>
    public string[] staticTerrainNames = [];

    /// <summary>For building sites, and for the road blocks between the stages.</summary>
    public Material? constructionSiteMaterial, barrierMaterial;

    /// <summary>Where the map tells how a stage is opened, by the stage's number less one.</summary>
    public Vector3[] mapInfoPoints = [new(-265, 40, -363), new(834, 51, 283), new(-558, 51, 602)];

    private readonly List<SceneObject> staticTerrainMeshs = [];
    private readonly Dictionary<MeshRenderer, Material?> constructionSiteBarrierMaterials = [];
    private SceneObject? loadedTemplate;
    private bool staticReferencesSet, hadBirds;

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
            if (SceneObject.Find(name) is { } found && found) staticTerrainMeshs.Add(found);
            else Log.Error("MapManager: Assigning stuff failed, Mapview will not work as expected! " + name);
        }
        staticReferencesSet = true;
    }

    public void ToggleMapMode() => EnableMap(!MapActive, sound: true);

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
        if (KrAgentManager.MasterParent is { } people && people) people.SetActive(isShown);
        if (!isShown) hadBirds = Boids.Active;
        Boids.Active = isShown && hadBirds;
    }

    private void ShowModel()
    {
        if (resourcesPath.Length == 0 || Resources.Create(resourcesPath, parent: Object) is not { } model || !model) return;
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
}

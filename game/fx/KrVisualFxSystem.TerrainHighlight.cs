using Kr.Mission;
using Kr.Scene.Terrain;

namespace Kr.VisualFx;

// What the running mission wants of the ground, laid over it in colour.
public partial class KrVisualFxSystem
{
    /// <summary>Metres from the site up to which its ground is shown.</summary>
    private const float TerrainSight = 100;

    /// <summary>Seconds for which the rest is shown after a task has asked for it.</summary>
    private const float RestStays = 0.5f;

    private static readonly ShaderValue onlyRest = "onlyRest";

    public KrTerrainHighlightControl? terrainHighlight;

    private double restEnds;

    public void RegisterHighlightTerrainMesh(MeshRenderer? terrain)
    {
        if (terrainHighlight) terrainHighlight.RegisterTerrainForHighlighting(terrain);
    }

    public void UnRegisterHighlightTerrainMesh(MeshRenderer? terrain)
    {
        if (terrainHighlight) terrainHighlight.UnregisterTerrainFromHighlighting(terrain);
    }

    /// <summary>Shows the ground on which the player has a job to do, when it is near.</summary>
    public void ActivateTerrainHighlighting()
    {
        if (KrAdministration.CinematicActive || IsTerrainHighlightActive || !terrainHighlight || !HasWorkOnTheGround()) return;
        IsTerrainHighlightActive = true;
        ShowTerrain(true);
        StartBlackAndWhiteRendering();
    }

    public void DeactivateTerrainHighlighting()
    {
        if (!IsTerrainHighlightActive) return;
        IsTerrainHighlightActive = false;
        ShowTerrain(false);
        EndBlackAndWhiteRendering();
    }

    /// <summary>Shows only what is still to be done, quietly and in the colours of the world, as long as tasks ask for it.</summary>
    public void ShowRestOfGround() => restEnds = Clock.Now + RestStays;

    private void UpdateRestOfGround()
    {
        if (IsTerrainHighlightActive || !terrainHighlight) return;
        bool isWanted = Clock.Now < restEnds && !KrAdministration.CinematicActive;
        if (isWanted != terrainHighlight.Enabled) ShowTerrain(isWanted);
    }

    private void ShowTerrain(bool isShown)
    {
        if (!terrainHighlight) return;
        float rest = IsTerrainHighlightActive ? 0 : 1;
        KrTerrainManager.Instance.terrainConditionHeightMaterial.Values.Set(onlyRest, rest);
        KrTerrainManager.Instance.terrainConditionStateMaterial.Values.Set(onlyRest, rest);
        terrainHighlight.Enabled = isShown;
    }

    private static bool HasWorkOnTheGround()
    {
        KrMission? mission = KrMissionManager.IsMissionActive ? KrMissionManager.CurrentMission : null;
        if (!mission || !mission.metaData.needsTerrains || !mission.site || !mission.ActiveSubmission) return false;
        if (Vector3.Distance(mission.site.Transform.Position, KrCameraManager.CameraPositionBuffered) > TerrainSight) return false;
        return mission.ActiveSubmission.ActiveConditions.Exists(static task => task.IsTerrainModifier);
    }
}

using Kr.Mission;

namespace Kr.VisualFx;

// What the running mission wants of the ground, laid over it in colour.
public partial class KrVisualFxSystem
{
    /// <summary>Metres from the site up to which its ground is shown.</summary>
    private const float TerrainSight = 100;

    public KrTerrainHighlightControl? terrainHighlight;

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
        terrainHighlight.Enabled = true;
        StartBlackAndWhiteRendering();
    }

    public void DeactivateTerrainHighlighting()
    {
        if (!IsTerrainHighlightActive) return;
        IsTerrainHighlightActive = false;
        if (terrainHighlight) terrainHighlight.Enabled = false;
        EndBlackAndWhiteRendering();
    }

    private static bool HasWorkOnTheGround()
    {
        KrMission? mission = KrMissionManager.IsMissionActive ? KrMissionManager.CurrentMission : null;
        if (!mission || !mission.metaData.needsTerrains || !mission.site || !mission.ActiveSubmission) return false;
        if (Vector3.Distance(mission.site.Transform.Position, KrCameraManager.CameraPositionBuffered) > TerrainSight) return false;
        return mission.ActiveSubmission.ActiveConditions.Exists(static task => task.IsTerrainModifier);
    }
}

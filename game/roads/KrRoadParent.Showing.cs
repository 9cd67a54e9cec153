using Kr.VisualFx;

namespace Kr.Roads;

// What the player sees of the section: its surface, the steam over it, and a sign while the player looks for work.
public sealed partial class KrRoadParent
{
    /// <summary>Share of the section that must be paved before it steams.</summary>
    private const float ShareThatSteams = 0.01f;

    /// <summary>Metres from which the steam rises.</summary>
    private const float SteamHeight = 0.5f;

    /// <summary>Seconds after which wheels feel what has changed. Making the surface solid costs more than showing it.</summary>
    private const double SolidDelay = 0.2;

    private Vector3 minSteamPosition = NoSteam, maxSteamPosition = -NoSteam;
    private KrSteamParticles? steamEffect;
    private bool hasSteamEffect, doLateUpdate = true, isSolidOld;
    private double solidTime;

    /// <summary>Points out what isn't as it is to be.</summary>
    public bool ShowsRest { get; set; }

    private static Vector3 NoSteam => new(9999, 0, 9999);

    public override void OnLateUpdate()
    {
        if (!_meshFilter || mesh is null) return;
        KrVisualFxSystem effects = KrVisualFxSystem.Instance;
        if (effects && effects.IsHighlightActive) effects.ShowRoadWorks(mesh, _meshFilter.Transform.LocalToWorld, targetColor);
        else if (effects && ShowsRest) effects.ShowRestOfRoad(mesh, _meshFilter.Transform.LocalToWorld, targetColor);
        if (!doLateUpdate) return;
        if (updateMesh)
        {
            updateMesh = false;
            WriteMesh();
        }
        if (isSolidOld && !IsHalfMilled && Clock.Now >= solidTime) MakeSolid();
        bool isFresh = targetState == KrRoadVertexState.Paved && stateCounter > targetStateAmount * ShareThatSteams;
        if (isFresh && !hasSteamEffect) StartSteam();
    }

    private void WriteMesh()
    {
        if (mesh is null) return;
        mesh.RecalculateBounds();
        mesh.RecalculateNormals();
        mesh.Changed();
        isSolidOld = true;
    }

    /// <summary>
    /// Wheels still feel the old road then. In a groove as wide as the machine, its tracks would hang on both edges and couldn't steer.
    /// </summary>
    private bool IsHalfMilled => targetState == KrRoadVertexState.Sand && stateCounter < targetStateAmount;

    private void MakeSolid()
    {
        isSolidOld = false;
        solidTime = Clock.Now + SolidDelay;
        if (Get<MeshCollider>() is { } solid) solid.Mesh = mesh;
    }

    private void StartSteam()
    {
        steamEffect = Object.Add<KrSteamParticles>();
        hasSteamEffect = true;
        FitSteam();
        steamEffect.Play();
    }

    /// <summary>A road that is still hot when the rollers come.</summary>
    private void SteamAllOver()
    {
        foreach (Vector3 place in stateCompacted) UpdateSteamArea(place);
        if (!hasSteamEffect) StartSteam();
    }

    private void StopSteam()
    {
        if (steamEffect) steamEffect.Stop();
        steamEffect = null;
        hasSteamEffect = false;
        minSteamPosition = NoSteam;
        maxSteamPosition = -NoSteam;
    }

    /// <summary>Steam rises from the box round all that is hot.</summary>
    public void UpdateSteamArea(Vector3 vertex)
    {
        Vector3 level = vertex with { Y = 0 };
        Vector3 min = Vector3.Min(minSteamPosition, level);
        Vector3 max = Vector3.Max(maxSteamPosition, level);
        if (min == minSteamPosition && max == maxSteamPosition) return;
        minSteamPosition = min;
        maxSteamPosition = max;
        if (hasSteamEffect) FitSteam();
    }

    private void FitSteam()
    {
        if (steamEffect) steamEffect.SetEffectSize(minSteamPosition, maxSteamPosition, SteamHeight);
    }
}

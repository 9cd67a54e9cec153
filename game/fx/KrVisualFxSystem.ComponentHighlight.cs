using Kr.MachineSystem;
using Kr.Shading;
using Kr.Sound;

namespace Kr.VisualFx;

// Parts of machines, or whatever has a menu, are pointed out for some seconds, while the world around them fades to grey.
public partial class KrVisualFxSystem
{
    private const float FirstWave = 1.5f;

    /// <summary>Seconds until the world gets its colours back, and how fast they go and come.</summary>
    public float highlightDuration = 4, highlightFadeFactor = 5;

    /// <summary>Metres per second of the wave that takes the colours along; its distance grows by a power.</summary>
    public float shockWaveBaseMultiplier = 100, shockWaveSpeedPower = 2;

    /// <summary>How muffled the world sounds over the time of the highlight.</summary>
    public Curve lowPassCurve = Curve.Lines((0, 1), (0.7f, 0.8f), (1, 0));

    private float expiredHighlightDuration, blackWhiteLerpState, shockWaveDistance = FirstWave;

    public bool IsComponentHighlightActive { get; private set; }

    public void RegisterComponentHighlightMesh(MeshRenderer? mesh, KrHighlightControl.HighlightColor color)
    {
        if (mesh && componentHighlight) componentHighlight.RegisterMesh(mesh, color);
    }

    /// <summary>Shows a mesh where it is not, such as a part where it should be.</summary>
    public void RegisterComponentHighlightMesh(Mesh mesh, Matrix4x4 matrix, KrHighlightControl.HighlightColor color)
    {
        if (componentHighlight) componentHighlight.RegisterMesh(mesh, matrix, color);
    }

    public void RegisterMachineForComponentHighlight(KrMachine.MachineID id, KrHighlightControl.HighlightColor color)
    {
        KrMachine? machine = KrMachineManager.Instance.GetMachine(id);
        if (!machine) return;
        foreach (MeshRenderer part in machine.Object.GetAllInChildren<MeshRenderer>()) RegisterComponentHighlightMesh(part, color);
    }

    /// <summary>Shows what has been registered. Does nothing while it is shown already.</summary>
    public void ActivateComponentHighlighting()
    {
        if (KrAdministration.CinematicActive || IsComponentHighlightActive || !componentHighlight || !componentHighlight.HasMeshes) return;
        StartBlackAndWhiteRendering();
        IsComponentHighlightActive = componentHighlight.Enabled = true;
    }

    private void StartBlackAndWhiteRendering()
    {
        shockWaveDistance = FirstWave;
        blackWhiteLerpState = 0;
        expiredHighlightDuration = 0;
        KrSoundManager.PlayUISound(KrUISoundId.WHATEVER_VISION);
    }

    private void EndBlackAndWhiteRendering()
    {
        blackWhiteLerpState = expiredHighlightDuration = 0;
        Muffle(0);
        ShowGrey();
    }

    public void DeactivateComponentHighlighting()
    {
        if (!IsComponentHighlightActive) return;
        IsComponentHighlightActive = false;
        if (componentHighlight)
        {
            componentHighlight.Enabled = false;
            componentHighlight.UnregisterAllMesh();
        }
        EndBlackAndWhiteRendering();
    }

    private void UpdateHighlightView()
    {
        if (!IsComponentHighlightActive && !IsHighlightActive) return;
        float time = Clock.UnscaledDelta;
        if (expiredHighlightDuration <= highlightDuration || keepHighlightActive)
        {
            expiredHighlightDuration += time;
            shockWaveDistance = expiredHighlightDuration * shockWaveBaseMultiplier;
            blackWhiteLerpState = MathF.Min(1, blackWhiteLerpState + time * highlightFadeFactor);
            Muffle(lowPassCurve.Evaluate(MathF.Min(1, expiredHighlightDuration / highlightDuration)));
        }
        else blackWhiteLerpState -= time * highlightFadeFactor;
        if (blackWhiteLerpState > 0) ShowGrey();
        else
        {
            DeactivateMeshHighlighting();
            DeactivateComponentHighlighting();
            DeactivateTerrainHighlighting();
        }
    }

    private static void Muffle(float share)
    {
        if (KrSoundManager.Instance) KrSoundManager.Instance.BlendLowPass(share);
    }

    private void ShowGrey()
    {
        KrStandardShader.BlackWhiteRenderingToggle.Set(IsComponentHighlightActive || IsHighlightActive);
        ShaderGlobals.Values.Set(KrStandardShader.BlackWhiteLerpStateID, blackWhiteLerpState);
        ShaderGlobals.Values.Set(KrStandardShader.ShockWaveDistanceID, MathF.Pow(shockWaveDistance, shockWaveSpeedPower));
    }
}

using Kr.Shading;
using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>
/// The darkness below a machine where the picture is too plain to find it: a textured plane, or a box out of which the ground's shaders
/// take it.
/// </summary>
public sealed class KrShadowPlaneComponent : KrMachineComponent
{
    /// <summary>Cosine of the lean at which the box is folded up: 60 degrees.</summary>
    private const float Fallen = 0.5f;

    private const float Folded = 0.0001f;

    public Texture? shadowTexture;

    /// <summary>Size of the box and its middle.</summary>
    public Vector3 scale = new(1, 0, 1), offset;

    /// <summary>There is one box for the player's machine and one for what it tows.</summary>
    public bool isBack, isBoth;

    /// <summary>The box grows to the target size while a part moves to state 1.</summary>
    public bool changeSize;
    [Unused] public Vector3 targetScale;
    [Unused] public KrMovementComponent? targetComponent;

    private SceneObject helperGo = null!;
    private Vector3 initScale;
    private MeshRenderer? rend;
    private bool crazinessPrevented;

    /// <summary>For the front box, the back one, and both.</summary>
    private float Side => isBoth ? 2 : isBack ? 1 : 0;

    private static bool UsesComplexLighting => KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.useComplexLighting;

    public override void InitComponent()
    {
        helperGo = new SceneObject("Helper Go", Object);
        rend = Get<MeshRenderer>();
        ApplyMaterialSettings(true);
        PlaceBox();
        KrQualitySettings.onQualitySettingsChanged += OnQualitySettingsChanged;
        if (changeSize && !targetComponent)
        {
            Log.Error("ShadowplaneComponent is set to change size, but not targetComponent is set...", Object);
            changeSize = false;
        }
        initScale = scale;
    }

    public override void OnSelfDestruct() => KrQualitySettings.onQualitySettingsChanged -= OnQualitySettingsChanged;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        KrQualitySettings.onQualitySettingsChanged -= OnQualitySettingsChanged;
    }

    private void PlaceBox()
    {
        helperGo.Transform.LocalScale = scale;
        helperGo.Transform.LocalPosition = offset - scale * 0.5f;
        crazinessPrevented = false;
    }

    private void ApplyMaterialSettings(bool enable)
    {
        if (!rend) return;
        rend.Enabled = enable;
        if (!enable) return;
        rend.Values ??= new ShaderValues();
        rend.Values.Set(KrShaderIdCache.isBack, Side);
    }

    public override void UpdateComponent()
    {
        if (machine.IsInAutoPilotMode || !UsesComplexLighting) return;
        if (changeSize)
        {
            scale = Vector3.Lerp(targetScale, initScale, 1 - Math.Clamp(targetComponent!.state, 0, 1));
            PlaceBox();
        }
        PreventCraziness();
        Publish(isBack ? KrStandardShader.ShadowMatrixBack : KrStandardShader.ShadowMatrixFront, helperGo.Transform.WorldToLocal);
        if (machine.data.HasMachineCategory(KrMachineCategory.Coupling) && !machine.HasConnectedPassiveCoupling)
            Publish(KrStandardShader.ShadowMatrixBack, Matrix4x4.Identity);
    }

    /// <summary>A machine that has fallen over throws no shadow from above.</summary>
    private void PreventCraziness()
    {
        float upright = Vector3.Dot(helperGo.Transform.Up, Vector3.UnitY);
        if (!crazinessPrevented && upright < Fallen)
        {
            helperGo.Transform.LocalScale = new Vector3(Folded);
            crazinessPrevented = true;
        }
        else if (crazinessPrevented && upright > Fallen)
        {
            helperGo.Transform.LocalScale = scale;
            crazinessPrevented = false;
        }
    }

    /// <summary>All shaders read their values anew when one has changed.</summary>
    private static void Publish(ShaderValue name, in Matrix4x4 box)
    {
        if (ShaderGlobals.Values.GetMatrix(name) != box) ShaderGlobals.Values.Set(name, box);
    }

    public override void OnSetMachine(SetObjectParams setParams, ResetObjectType setType) => UpdateComponent();

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (machine.IsInAutoPilotMode) return;
        if ((newState & KrMachineState.Off) == 0)
        {
            PublishTexture();
            if (rend) rend.Enabled = !UsesComplexLighting;
        }
        if ((newState & ~KrMachineState.Off) == 0 && rend) rend.Enabled = true;
    }

    private void PublishTexture()
    {
        if (machine.MachineType != KrMachineType.Trailer) ShaderGlobals.Values.Set(KrStandardShader.VehicleShadowTexID, shadowTexture);
    }

    private void OnQualitySettingsChanged(KrQualitySettings.KrGraphicSettings newQuality)
    {
        if (machine.IsInAutoPilotMode) return;
        if (!IsStateActive || !UsesComplexLighting)
        {
            ApplyMaterialSettings(true);
            return;
        }
        if (rend) rend.Enabled = false;
        PublishTexture();
    }
}

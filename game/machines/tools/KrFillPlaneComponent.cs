using Kr.Scene.Terrain;
using Kr.Shading;

namespace Kr.MachineSystem;

/// <summary>
/// Shows how full a bucket, drum or hopper is: the surface of what lies in it rises, grows and leans as the holder fills.
/// </summary>
public partial class KrFillPlaneComponent : KrMachineComponent
{
    /// <summary>The holder: an <see cref="IKrFillState"/>.</summary>
    public KrMachineComponent? fillStateProviderComponent;

    /// <summary>Size of the surface along each axis, by how full the holder is.</summary>
    public Curve scaleXCurve = Curve.Linear(0, 1, 1, 1), scaleYCurve = Curve.Linear(0, 1, 1, 1), scaleZCurve = Curve.Linear(0, 1, 1, 1);

    /// <summary>Place of the surface along each axis when the holder is empty and when it is full.</summary>
    public Vector2 xPosBorders, yPosBorders, zPosBorders;

    /// <summary>Rotation of the surface when the holder is empty and when it is full.</summary>
    public Quaternion startRotation = Quaternion.Identity, endRotation = Quaternion.Identity;

    private readonly ShaderValues block = new();
    private IKrFillState? fillStateProvider;
    private MeshRenderer? mRenderer;
    private GroundType currentUnloadMaterial;

    public IKrFillState? FillStateProvider => fillStateProvider;

    public override void InitComponent()
    {
        fillStateProvider = fillStateProviderComponent as IKrFillState;
        if (!fillStateProvider.IsAlive())
            Log.Error($"KrFillPlaneComponent: No FillState Provider defined! {machine.data.machineID}", Object);
        mRenderer = GetInChildren<MeshRenderer>(includeInactive: true);
        if (mRenderer) mRenderer.Enabled = false;
        else Log.Error($"No MeshRenderer found for Fillplane! {machine.data.machineID}", Object);
        UpdateFillplane(-1);
    }

    public override void UpdateComponent() => UpdateFillplane(-1);

    /// <summary>Shows a share from 0 to 1; -1 shows what the holder has.</summary>
    public void UpdateFillplane(float fillState)
    {
        if (!fillStateProvider.IsAlive()) return;
        float t = Math.Clamp(fillState == -1 ? fillStateProvider.FillState : fillState, 0, 1);
        Transform.LocalScale = new(scaleXCurve.Evaluate(t), scaleYCurve.Evaluate(t), scaleZCurve.Evaluate(t));
        Transform.SetLocalPose(new(Between(xPosBorders, t), Between(yPosBorders, t), Between(zPosBorders, t)),
            Quaternion.Lerp(startRotation, endRotation, t));
        if (mRenderer && fillStateProvider.ContainedMaterial != currentUnloadMaterial) ShowMaterial(fillStateProvider.ContainedMaterial);
    }

    private static float Between(Vector2 borders, float t) => float.Lerp(borders.X, borders.Y, t);

    private void ShowMaterial(GroundType material)
    {
        currentUnloadMaterial = material;
        if (material == GroundType.NONE)
        {
            mRenderer!.Enabled = false;
            return;
        }
        if (KrTerrainManager.Instance.FindGroundType(material) is not { } look) return;
        block.Set(KrStandardShader.MainTextureID, look.textureStandard);
        mRenderer!.Values = block;
        mRenderer.Enabled = true;
    }
}

using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

/// <summary>Holds concrete: a mixer's drum, or a bucket.</summary>
public partial class KrConcreteGathererComponent : KrMachineComponent, IKrFillState
{
    /// <summary>Cubic metres that the holder takes, before skills.</summary>
    public float maxFillAmount = 9;

    private float fillState;

    /// <summary>The holder's opening, if that can be moved.</summary>
    public IKrPouringExtension? Extension { get; set; }

    public float MaxFillAmount => maxFillAmount * KrSkillSystem.SkillProperties.GetEarthCapacityFactor();

    public float FillState { get => fillState; set => fillState = Math.Clamp(value, 0, 1); }

    public double CurrentFillAmount { get => MaxFillAmount * fillState; set => FillState = (float)(value / MaxFillAmount); }

    public GroundType ContainedMaterial { get => GroundType.CONCRETE; set { } }

    public float VertexVolume => KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    public bool ShowInHUD => true;

    public SceneObject SceneObject => Object;
}

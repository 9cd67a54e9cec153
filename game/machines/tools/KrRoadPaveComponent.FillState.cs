using Kr.Roads;
using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// What was milled off waits here for the belt.
public partial class KrRoadPaveComponent : IKrFillState
{
    private const float BufferSize = 100;

    /// <summary>Cubic metres that wait for the belt at most. The rest stays on the road as dust.</summary>
    public float maxBufferFillAmount = 2;

    private double fillAmount;

    public float FillState
    {
        get => (float)(fillAmount / BufferSize);
        set => Log.Warning("What a road machine has milled off can't be set.", Object);
    }

    public float MaxFillAmount => BufferSize;

    public double CurrentFillAmount { get => fillAmount; set => fillAmount = Math.Max(0, value); }

    public float VertexVolume => KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    public GroundType ContainedMaterial
    {
        get => GroundType.ASPHALT_OLD_CARGO;
        set => Log.Warning($"What a road machine mills can't become {value}.", Object);
    }

    public bool ShowInHUD => false;

    public SceneObject SceneObject => Object;

    /// <summary>The road counts in shares of a hopper, and the belt in cubic metres.</summary>
    private void Collect(float hopperShare) =>
        fillAmount = Math.Min(maxBufferFillAmount, fillAmount + hopperShare / KrRoadParent.HOPPER_SHARE);
}

using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// How much lies in the bed, and what.
public partial class KrBulkCargoComponent : IKrFillState
{
    /// <summary>An empty bed is filled with the first one.</summary>
    public GroundType[] canLoadMaterials = [];

    /// <summary>What it holds at most, in cubic metres.</summary>
    public float fillAmount = 25;

    private double content;
    private GroundType material;

    public bool InUse => content > 0;

    public float MaxFillAmount => fillAmount;

    public double CurrentFillAmount { get => content; set => content = Math.Clamp(value, 0, fillAmount); }

    public float FillState { get => (float)(content / fillAmount); set => CurrentFillAmount = value * fillAmount; }

    public GroundType ContainedMaterial
    {
        get => !InUse ? GroundType.NONE : material != GroundType.NONE ? material : canLoadMaterials.FirstOrDefault();
        set => material = value;
    }

    /// <summary>A third of a texel's area.</summary>
    public float VertexVolume => (maxBounds.X - minBounds.X) * (maxBounds.Z - minBounds.Z) / (3 * textureSize.x * textureSize.y);

    public bool ShowInHUD => true;

    public SceneObject SceneObject => Object;

    public bool CanLoad(GroundType type) => canLoadMaterials.Contains(type) && (!InUse || ContainedMaterial == type);

    public void AddVolume(double volume) => CurrentFillAmount += volume;

    /// <summary>Takes a negative volume out; gives what there was, as a positive number.</summary>
    public float SubtractVolume(double volume)
    {
        double before = content;
        CurrentFillAmount += Math.Min(0, volume);
        return (float)(before - content);
    }

    /// <summary>Shows the player how full it is.</summary>
    public void RefreshFillstate() => UI.KrUIManager.RegisterFillState(this, Transform);

    public void ClearCargo(bool refreshFillstate) => (content, material) = (0, GroundType.NONE);
}

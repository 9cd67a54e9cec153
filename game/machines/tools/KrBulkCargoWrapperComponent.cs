/*
 * Presents several beds as one holder and stores no amounts itself: volumes are summed and shares
 * averaged over the beds on each read, while the first bed alone answers for the material. Without
 * beds it reads as empty.
 */
using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

/// <summary>Several beds of one machine that are filled and emptied together.</summary>
public partial class KrBulkCargoWrapperComponent : KrMachineComponent, IKrFillState
{
    public KrBulkCargoComponent[] bulkComponents = [];

    public override void InitComponent()
    {
        if (hasRigidbody) SetStaysKinematicFlag();
    }

    public bool CanLoad(GroundType type) => bulkComponents.Length > 0 && bulkComponents[0].CanLoad(type);

    public double CurrentFillAmount
    {
        get => bulkComponents.Sum(static bed => bed.CurrentFillAmount);
        // Each bed gets an equal part whatever its size: 30 over two beds sets 15 in each.
        set { foreach (KrBulkCargoComponent bed in bulkComponents) bed.CurrentFillAmount = value / bulkComponents.Length; }
    }

    /// <summary>Cubic metres that one bed holds, on average.</summary>
    public float MaxFillAmount => bulkComponents.Length == 0 ? 0 : bulkComponents.Average(static bed => bed.MaxFillAmount);

    public float FillState
    {
        // A plain mean, not weighted by size: beds at 1 and 0.5 give 0.75.
        get => bulkComponents.Length == 0 ? 0 : bulkComponents.Average(static bed => bed.FillState);
        set { foreach (KrBulkCargoComponent bed in bulkComponents) bed.FillState = value; }
    }

    public GroundType ContainedMaterial
    {
        get => bulkComponents.Length == 0 ? GroundType.NONE : bulkComponents[0].ContainedMaterial;
        set => Log.Warning($"{Object.Name} can't change its material to {value}.", Object);
    }

    public float VertexVolume => bulkComponents.Length == 0 ? 0 : bulkComponents[0].VertexVolume;

    /// <summary>
    /// The beds register their own fill with the UI.
    /// </summary>
    public bool ShowInHUD => false;

    public SceneObject SceneObject => Object;
}

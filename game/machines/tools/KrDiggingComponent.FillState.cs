/*
 * Keeps the bucket's load as a share from 0 to 1 and derives the volume from it through the
 * capacity. Digging, the public setters and restoring all end in SetFill, which bounds the share
 * and forgets the material at 0. Load therefore names the material only after TakeDug has raised
 * the share.
 */
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.MachineSystem;

// What the bucket holds.
public partial class KrDiggingComponent : IKrFillState
{
    private float fillState, earthCapacityFactor = 1;
    private GroundType containedMaterial;
    private KrMovedVolume dugVolume;

    public float FillState
    {
        get => fillState;
        // Registers here because UpdateComponent does so only for changes that WorkGround made.
        set
        {
            KrUIManager.RegisterFillState(this, Transform);
            SetFill(value);
        }
    }

    /// <summary>
    /// A new factor changes the volume held, not the share: at 0.5, capacity 2 holds 1, capacity 3
    /// holds 1.5.
    /// </summary>
    public float MaxFillAmount => fillAmount * earthCapacityFactor;

    public double CurrentFillAmount { get => (double)MaxFillAmount * fillState; set => FillState = ShareOf(value); }

    public float VertexVolume => vertexVolume;

    public GroundType ContainedMaterial
    {
        get => containedMaterial;
        set { if (containedMaterial == GroundType.NONE) containedMaterial = value; }
    }

    public bool ShowInHUD => true;

    public SceneObject SceneObject => Object;

    public override void OnSkillTreeChange() => earthCapacityFactor = KrSkillSystem.SkillProperties.GetEarthCapacityFactor();

    public override void OnStore()
    {
        var record = new KrDiggingPersistence();
        componentData = record;
        base.OnStore();
        record.fillState = fillState;
        record.containedMaterial = containedMaterial;
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is not KrDiggingPersistence record
            || !KrTerrainManager.cargoToStaticTypeMapping.ContainsKey(record.containedMaterial))
            return;
        containedMaterial = record.containedMaterial;
        // Must follow the material, so that a share of 0 clears it. Math.Clamp would let NaN
        // through.
        SetFill(float.IsFinite(record.fillState) ? record.fillState : 0);
    }

    /// <summary>Takes cubic metres that were dug just now.</summary>
    private void TakeDug(double volume)
    {
        SetFill(ShareOf(CurrentFillAmount + volume));
        int counted = dugVolume.Add(volume);
        if (counted > 0 && KrProfileManager.IsAnyActive)
            KrProfileManager.ActiveProfile.UpdateDiggedVolumen(machine.data.machineID, counted);
    }

    /// <summary>
    /// Caps only the top: with capacity 2, a volume of 3 gives 1.
    /// </summary>
    private float ShareOf(double volume) => (float)(Math.Min(MaxFillAmount, volume) / MaxFillAmount);

    private void SetFill(float share)
    {
        fillState = Math.Clamp(share, 0, 1);
        if (fillState == 0) containedMaterial = GroundType.NONE;
    }
}

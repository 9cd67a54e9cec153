using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.MachineSystem;

// How much lies in the bed, and what.
public partial class KrBulkCargoComponent : IKrFillState
{
    /// <summary>Materials that the bed takes. An empty bed is filled with the first one.</summary>
    public GroundType[] canLoadMaterials = [];

    /// <summary>Cubic metres that the bed holds at most.</summary>
    public float fillAmount = 25;

    /// <summary>Speed at which the load seems to slide, for each cubic metre taken out.</summary>
    public float uvAnimationMultiplier = 1.5f;

    /// <summary>Two corners of the texels from which material is taken out; it begins at the first one's column.</summary>
    public Int2 removeVolumeAreaLowerIndex, removeVolumeAreaUpperIndex = new(10, 2);

    private KrMovedVolume carriedVolume;

    public bool InUse => CurrentFillAmount > 0;

    public float MaxFillAmount => fillAmount;

    /// <summary>Cubic metres in the bed, rounded to a tenth of a litre so that a full bed counts as full.</summary>
    public double CurrentFillAmount
    {
        get => IsEmpty ? 0 : Math.Max(0, Math.Round(terrain!.TopTerrain.Volume * terrain.HeightToVolumeMultiplier, 4));
        set
        {
            double more = value - CurrentFillAmount;
            if (more >= 0)
            {
                AddVolume(more);
                return;
            }
            SubtractVolume(more);
            Shrink(value); // what lies away from the outlet
        }
    }

    public float FillState { get => (float)(CurrentFillAmount / fillAmount); set => CurrentFillAmount = (double)value * fillAmount; }

    public GroundType ContainedMaterial
    {
        get => IsEmpty ? GroundType.NONE : terrain!.TopTerrain.Groundtype;
        set => Log.Warning($"{this} can't change its material to {value}.", Object);
    }

    /// <summary>A third of a texel's area.</summary>
    public float VertexVolume => (maxBounds.X - minBounds.X) * (maxBounds.Z - minBounds.Z) / (3 * textureSize.x * textureSize.y);

    public bool ShowInHUD => true;

    public SceneObject SceneObject => Object;

    private bool IsEmpty => !terrain || terrain.TopTerrain.IsBaseTerrain;

    private (Int2 From, Int2 To) RemovalArea
    {
        get
        {
            Int2 a = removeVolumeAreaLowerIndex, b = removeVolumeAreaUpperIndex;
            return (new(Math.Min(a.x, b.x), Math.Min(a.y, b.y)), new(Math.Max(a.x, b.x), Math.Max(a.y, b.y)));
        }
    }

    public bool CanLoad(GroundType type) => canLoadMaterials.AsSpan().Contains(type) && (!InUse || ContainedMaterial == type);

    /// <summary>Spreads more of the same material over the whole bed.</summary>
    public void AddVolume(double volume)
    {
        GroundType type = !IsEmpty ? ContainedMaterial : canLoadMaterials.Length > 0 ? canLoadMaterials[0] : GroundType.NONE;
        if (type == GroundType.NONE) Log.Warning($"No can load materials defined on {machine} Fix this!", Object);
        else if (terrain) terrain.SpawnVehicleTerrain(volume, type);
        RefreshFillstate();
    }

    /// <summary>Takes material out at the outlet. The volume is negative; what there was is returned as a positive number.</summary>
    public float SubtractVolume(double volume)
    {
        if (IsEmpty)
        {
            RefreshFillstate();
            return 0;
        }
        float removed = (float)(TakeOut((float)(volume / terrain!.HeightToVolumeMultiplier)) * terrain.HeightToVolumeMultiplier);
        RefreshFillstate();
        terrain.AnimateUVs(removed * Clock.Delta * uvAnimationMultiplier);
        int carried = carriedVolume.Add(removed * KrSkillSystem.SkillProperties.GetEarthCapacityFactor());
        if (carried > 0 && KrProfileManager.IsAnyActive)
            KrProfileManager.ActiveProfile.UpdateTransportedVolumen(machine.data.machineID, carried);
        return removed;
    }

    /// <summary>Shows the player how full the bed is.</summary>
    public void RefreshFillstate()
    {
        if (KrAdministration.GameStarted) KrUIManager.RegisterFillState(this, Transform);
    }

    public void ClearCargo(bool refreshFillstate)
    {
        if (!IsEmpty)
        {
            terrain!.overlyingTerrain!.Unload(true);
            if (refreshFillstate) RefreshFillstate();
        }
        lockFlowByFillstate = false;
        if (GetVehicleTerrainProfilePath() is { } path) KrTerrainManager.Instance.DeleteVehicleTerrainFromProfile(path);
    }

    public override string ToString() => $"Bulk Cargo of {machine.data.machineID}";

    /// <summary>Takes a negative sum of heights, texel by texel, until there is enough; gives what it took.</summary>
    private float TakeOut(float heights)
    {
        KrTerrain load = terrain!.TopTerrain;
        var (from, to) = RemovalArea;
        int start = removeVolumeAreaLowerIndex.x, end = removeVolumeAreaUpperIndex.x, step = start <= end ? 1 : -1;
        float taken = 0;
        for (int y = from.y; y <= to.y; y++)
            for (int x = start; x != end + step; x += step)
            {
                if (heights + taken >= 0) return taken;
                taken += load.SubtractHeightNonRecoursiveAtTextureIndex(x, y, heights + taken);
            }
        return taken;
    }

    /// <summary>Lowers the whole load until so many cubic metres are left.</summary>
    private void Shrink(double volume)
    {
        KrTerrain load = terrain!.TopTerrain;
        double before = CurrentFillAmount;
        if (before <= volume) return;
        float share = (float)(1 - Math.Max(0, volume) / before);
        for (int i = 0; i < load.encodedColorArray.Length; i++)
            load.SubtractHeightNonRecoursiveAtTextureIndex(i % textureSize.x, i / textureSize.x, -share * load.encodedColorArray[i].height);
        RefreshFillstate();
    }
}

using Kr.Localization;
using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

/// <summary>A drum that shakes loose ground firm and flat. Its object stands in the drum's middle and does not turn with it.</summary>
public class KrRollingComponent : KrMachineComponent, IKrContextMenuPart
{
    /// <summary>The ground counts as touched up to this far below the drum.</summary>
    private const float Reach = KrTerrainManager.SITE_TERRAIN_RESOLUTION / 2;

    private const TerrainDataState Rolled = TerrainDataState.COMPACTED | TerrainDataState.TOUCHED;

    /// <summary>Metres between the contact points.</summary>
    [Unused] public float pointSize = KrEarthLogicCommon.POINT_SIZE;

    /// <summary>Where the drum touches the ground, in the part's own space.</summary>
    public Vector3[] innerPoints = [];

    /// <summary>Share of each bump that the drum takes away in a frame.</summary>
    public float smoothFactor = 0.6f;

    public Particles? dustParticles;

    public readonly KrComponentSoundDataHodler soundData = new();

    private float soundTargetState;

    public bool IsEnabled { get; private set; }

    /// <summary>The drum stands on ground that can be worked.</summary>
    public bool CanBeEnabled { get; private set; }

    public override void InitComponent()
    {
        if (dustParticles) dustParticles.Stop();
    }

    public void EnableRolling(bool enable)
    {
        IsEnabled = enable;
        soundTargetState = enable ? 1 : 0;
        ShowDust(enable);
    }

    public void ToggleRolling() => EnableRolling(!IsEnabled);

    public override void UpdateComponent()
    {
        CanBeEnabled = KrTerrainManager.GetStaticTerrainAtWorldPosition(Transform.Position, out _);
        if (!IsEnabled) return;
        foreach (Vector3 point in innerPoints) Press(Transform.ToWorldPoint(point));
        if (!CanBeEnabled) EnableRolling(false);
    }

    private void Press(Vector3 at)
    {
        KrTerrainTextureIndex texel = KrTerrainManager.GetStaticTerrainTextureIndices(at);
        KrTerrain? ground = texel.terrain;
        if (!ground || ground.GetSmoothedHeightAtTextureIndex(texel.x, texel.y) <= at.Y - Reach) return;
        ground.AddStateAtTextureIndex(texel.x, texel.y, Rolled, true);
        if ((ground.GetTopStateAtTextureIndex(texel.x, texel.y) & TerrainDataState.UNDIGABLE) != 0) return;
        ground.SmoothHeightAtTextureIndex(texel.x, texel.y, smoothFactor, false);
    }

    private void ShowDust(bool show)
    {
        if (!dustParticles || dustParticles.IsPlaying == show) return;
        if (show) dustParticles.Play();
        else dustParticles.Stop();
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (lastState == KrMachineState.Off)
        {
            soundData.soundState = 0;
            EnableRolling(IsEnabled);
        }
        if (newState == KrMachineState.Off) ShowDust(false);
    }

    public override void FixedUpdateComponent()
    {
        soundData.soundState = float.Lerp(soundData.soundState, soundTargetState, Clock.Step * 0.7f);
        soundData.ProcessAudio();
    }

    public override void OnStore()
    {
        var record = new KrRollingPersistence();
        componentData = record;
        base.OnStore();
        record.isEnabled = IsEnabled;
    }

    public override void OnRestore()
    {
        base.OnRestore();
        if (componentData is KrRollingPersistence record) EnableRolling(record.isEnabled);
    }

    // Soil compacting in the machine's menu.

    public int ContextMenuRank => 2;

    public void OfferToDriver(KrMachineContextMenu menu) =>
        menu.Offer(menu.Entry(2, KrSprite.x50_Icons_CompactingSoil, KrText.toggleCompacting,
            () => IsEnabled ? Function.Machine_DisableCompacting : Function.Machine_EnableCompacting, ContextMenuItemToggleRolling),
            CanBeEnabled, KrText.MovementBlocker_NotOnSite);

    public void ContextMenuItemToggleRolling() => ToggleRolling();
}

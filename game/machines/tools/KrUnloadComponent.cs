using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.Sound;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>
/// An outlet through which a bucket, bed or auger gives its material to whatever lies below. The material falls as unseen grains, and each
/// that lands takes a portion along.
/// </summary>
public partial class KrUnloadComponent : KrMachineComponent
{
    private const float EMISSION_RATE = 15;

    /// <summary>Throws the grains.</summary>
    public KrGrainEmitter? componentParticleSystem;

    /// <summary>Edge of the heap that a grain makes, in texels: an odd number.</summary>
    public int spread = 7;

    /// <summary>What the player sees of the falling material.</summary>
    public KrSoilUnloadParticleComponent? particleFx;

    public float cargoWrapperVolumeMultiplier = 1;

    public readonly KrComponentSoundDataHodler soundData = new();

    private IKrFillState? fillStateProvider;

    // The holder under its own class; only one of these is set.
    private KrDiggingComponent? diggingComponent;
    private KrBulkCargoComponent? bulkCargoComponent;
    private bool isDrillingComp;

    private double[,] gaussKernel = new double[0, 0];

    /// <summary>Cubic metres that a grain carries.</summary>
    private float particleValue;

    /// <summary>Seconds for which a full bucket is seen to pour.</summary>
    private float estimatedUnloadDuration;

    private double unloadFxStopTime, lastUnloadTimer, wastedSince, lastWasted = double.NegativeInfinity;
    private bool isHeldBack;
    private Vector3 hitPosition;
    private float earthCapacityFactor = 1;
    private readonly Refusals refusals = new();

    public override void InitComponent()
    {
        CalculateGaussKernel();
        OnSkillTreeChange();
        if (!componentParticleSystem) return;
        componentParticleSystem.rate = EMISSION_RATE;
        componentParticleSystem.emits = false;
        componentParticleSystem.collidesWith = KrLayerManager.UnloadCollision;
        componentParticleSystem.onHit = OnParticleCollision;
    }

    public void CalculateGaussKernel() => gaussKernel = KrImageBlur.CalculateKernel(spread, spread / 3);

    public override void OnSkillTreeChange() => earthCapacityFactor = KrSkillSystem.SkillProperties.GetEarthCapacityFactor();

    /// <summary>Binds the holder that is emptied here.</summary>
    public void SetFillStateProvider(IKrFillState holder)
    {
        fillStateProvider = holder;
        Type kind = holder.GetType();
        diggingComponent = kind == typeof(KrDiggingComponent) ? (KrDiggingComponent)holder : null;
        bulkCargoComponent = kind == typeof(KrBulkCargoComponent) ? (KrBulkCargoComponent)holder : null;
        isDrillingComp = kind == typeof(KrDrillingComponent);
        particleValue = diggingComponent ? holder.MaxFillAmount / 10 : isDrillingComp ? holder.MaxFillAmount / 5 : holder.VertexVolume;
        if (!diggingComponent && !bulkCargoComponent && !isDrillingComp) return;
        estimatedUnloadDuration = bulkCargoComponent ? float.MaxValue : 1;
        if (componentParticleSystem) componentParticleSystem.gravityModifier = bulkCargoComponent ? 4 : 1;
    }

    public override void UpdateComponent()
    {
        if (Clock.Now > lastUnloadTimer + SoundEventDelay)
        {
            soundData.soundVelocity = 0;
            lastUnloadTimer = double.MaxValue;
        }
        if (diggingComponent && particleFx && Clock.Now > unloadFxStopTime) particleFx.Stop();
        if (!fillStateProvider.IsAlive()) Log.Error("No fillstate proivider set", Object);
        else CheckPermission(fillStateProvider.ContainedMaterial);
    }

    public override void FixedUpdateComponent() => soundData.ProcessAudio();

    public override void ResetComponent(ResetObjectType setType) => Unload(false);

    /// <summary>Called in every frame in which the holder is tipped, and with false to stop.</summary>
    public void Unload(bool enable)
    {
        if (!enable)
        {
            if (componentParticleSystem) componentParticleSystem.emits = false;
            if (particleFx) particleFx.Stop();
            return;
        }
        if (!fillStateProvider.IsAlive()) return;
        GroundType material = fillStateProvider.ContainedMaterial;
        if (componentParticleSystem && !componentParticleSystem.emits) Begin(material);
        if (particleFx)
        {
            particleFx.SetHitPosition(hitPosition);
            particleFx.SetDustPosition(hitPosition);
        }
        soundData.SoundPosition = hitPosition;
        if (material != GroundType.NONE) soundData.groundType = material;
    }

    private void Begin(GroundType material)
    {
        componentParticleSystem!.emits = true;
        soundData.soundForce = fillStateProvider!.FillState;
        unloadFxStopTime = Clock.Now + estimatedUnloadDuration * fillStateProvider.FillState;
        Pour(material);
        hitPosition = Transform.Position;
        float ground = KrTerrainManager.GetTerrainHeightAtPosition(hitPosition);
        if (ground > 0) hitPosition.Y = ground;
    }
}

using Kr.Persistence;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>Holds concrete: a mixer's drum, or a bucket, which is a piece of cargo.</summary>
public class KrConcreteGathererComponent : KrMachineComponent, IKrFillState, IKrContextMenuPart
{
    /// <summary>Cubic metres that the holder takes, before skills.</summary>
    public float maxFillAmount = 9;

    /// <summary>The outlet through which the holder is emptied.</summary>
    public KrConcretePouringComponent? pouringComponent;

    /// <summary>The bucket's opening, if that can be moved.</summary>
    public KrHingeSwingComponent? cover;

    /// <summary>The holder is a piece of cargo, which a crane joins to its own parts.</summary>
    public bool isCargoGatherer;

    private const float TonnesOfACubicMetre = 2.3f;

    private float fillState;

    /// <summary>Tonnes that the machine carries already.</summary>
    private float felt;

    public IKrPouringExtension? Extension => cover;

    public float MaxFillAmount => maxFillAmount * KrSkillSystem.SkillProperties.GetEarthCapacityFactor();

    public float FillState
    {
        get => fillState;
        set
        {
            if (KrAdministration.GameStarted) KrUIManager.RegisterFillState(this, Transform);
            fillState = Math.Clamp(value, 0, 1);
        }
    }

    public double CurrentFillAmount { get => MaxFillAmount * fillState; set => FillState = (float)(value / MaxFillAmount); }

    /// <summary>Nothing else ever comes into it.</summary>
    public GroundType ContainedMaterial { get => GroundType.CONCRETE; set { } }

    public float VertexVolume => pouringComponent ? pouringComponent.particleVolume : KrConcretePouringComponent.USUAL_PARTICLE_VOLUME;

    public bool ShowInHUD => true;

    public SceneObject SceneObject => Object;

    public override void InitComponent()
    {
        SetUpHolder();
        machine.concreteGatherer = this;
        if (hasRigidbody && !isCargoGatherer) SetStaysKinematicFlag();
    }

    public override void OnComponentDisconnected()
    {
        if (machine.concreteGatherer == this) machine.concreteGatherer = null;
    }

    /// <summary>Gets the holder ready on a piece of cargo.</summary>
    public void CargoInit() => SetUpHolder();

    private void SetUpHolder()
    {
        Object.Layer = (int)KrLayer.PavingGround;
        if (pouringComponent) pouringComponent.SetFillStateProvider(this);
    }

    public override void UpdateComponent()
    {
        if (!isCargoGatherer) Weigh();
    }

    /// <summary>The load lies between the drum's gear and its mouth.</summary>
    private void Weigh()
    {
        float tonnes = (float)CurrentFillAmount * TonnesOfACubicMetre;
        if (tonnes == felt) return;
        felt = tonnes;
        KrRotaryComponent? drum = pouringComponent ? pouringComponent.mixerDrum : null;
        KrLoadWeight.Set(this, tonnes, drum ? (drum.Transform.Position + Transform.Position) / 2 : Transform.Position);
    }

    /// <summary>A bucket keeps its concrete in its own record.</summary>
    public override void OnStore()
    {
        if (isCargoGatherer) return;
        componentData = new KrConcreteGathererPersistence { fillState = fillState };
        base.OnStore();
    }

    public override void OnRestore()
    {
        if (isCargoGatherer) return;
        base.OnRestore();
        if (componentData is KrConcreteGathererPersistence record) fillState = record.fillState;
        SetUpHolder();
    }

    public override void OnSelfDestruct() => KrUIManager.UnregisterFillState(this);

    // The drum's chute in the machine's menu. A part that pours concrete offers its own instead.

    public int ContextMenuRank => 3;

    public void OfferToDriver(KrMachineContextMenu menu)
    {
        if (!Extension.IsAlive()) return;
        var pouring = machine.GetInChildren<KrConcretePouringComponent>(includeInactive: true);
        if (pouring && pouring.Extension.IsAlive()) return;
        KrConcretePouringComponent.OfferExtension(menu, Extension);
    }
}

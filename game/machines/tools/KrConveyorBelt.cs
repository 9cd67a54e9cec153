using Kr.Shading;

namespace Kr.MachineSystem;

/// <summary>
/// A belt that carries material. Switched on, it fills from its start to its end; when the material has reached the end, it falls off
/// there. Switched off, the belt first runs empty.
/// </summary>
public sealed class KrConveyorBelt : KrMachineComponent
{
    /// <summary>Shares of the belt at which it counts as full and as empty.</summary>
    private const float Full = 0.99f, Empty = 0.9f;

    /// <summary>Belt lengths that the edges of the material move for each unit of <see cref="speed"/> and second.</summary>
    private const float EdgeSpeed = 0.1f;

    private const float LargestPhase = 999;

    private static readonly ShaderValue phase = "VertexDeformationAmount", start = "Start", end = "End";

    /// <summary>Lets the material fall off the end.</summary>
    public KrUnloadComponent? unloader;
    [Unused] public Particles? asphaltParticles;
    public float speed = 5;
    public float particleStartSpeed = 6;

    private Material? conveyorMaterial;
    private bool active, stopRequested;

    /// <summary>How far the belt's surface has run.</summary>
    private float currentState;

    /// <summary>The rear and the front edge of the material, from 0 to 1 along the belt.</summary>
    private float currentStartValue, currentEndValue;

    private const float MarkHeight = 0.1f, FarthestGround = 50;

    /// <summary>What is straight below it gets the mark.</summary>
    public Transform? target;
    public bool showTargetIndicator;

    /// <summary>From where the ground is looked for, seen from the target.</summary>
    public Vector3 raycastOffset = new(0, 15, 0);
    public float indicatorSize = 1;

    public bool IsActive => active;

    public override void InitComponent()
    {
        TakeMaterial();
        if (showTargetIndicator && target is null)
        {
            Log.Error("Target for indicator is missing!", Object);
            showTargetIndicator = false;
        }
        StopParticles();
    }

    /// <summary>The belt slides a material of its own, so that it moves no other belt.</summary>
    private void TakeMaterial()
    {
        MeshRenderer? look = Get<MeshRenderer>();
        if (conveyorMaterial || !look || !look.Material) return;
        conveyorMaterial = look.Material.Copy();
        look.Material = conveyorMaterial;
        ShowMaterial();
    }

    /// <summary>Hands the holder to the unloader whose material lies on the belt.</summary>
    public void SetFillStateProvider(IKrFillState fillStateProvider)
    {
        if (unloader) unloader.SetFillStateProvider(fillStateProvider);
    }

    /// <summary>Starts the belt, or lets it run empty.</summary>
    /// <param name="force">Nothing more falls off a belt that is switched off.</param>
    public void SetActive(bool value, bool force)
    {
        if (value == active) return;
        if (value)
        {
            ActivateConveyor(true);
            return;
        }
        stopRequested = true;
        if (force) StopUnloading();
    }

    /// <summary>Starts an empty belt, or stops it at once and clears it.</summary>
    public void ActivateConveyor(bool active)
    {
        stopRequested = false;
        currentStartValue = 0;
        currentEndValue = 0;
        this.active = active;
        ShowMaterial();
    }

    public override void UpdateComponent()
    {
        if (showTargetIndicator) ShowTarget();
        if (!active) return;
        if (asphaltParticles) asphaltParticles.StartSpeed = particleStartSpeed;
        if (unloader && unloader.componentParticleSystem) unloader.componentParticleSystem.startSpeed = particleStartSpeed;
        if (stopRequested) RunEmpty();
        else Fill();
        if (currentState > LargestPhase) currentState = 0;
        currentState += Clock.Delta * speed;
        ShowMaterial();
    }

    private void RunEmpty()
    {
        if (currentStartValue < Empty)
        {
            currentStartValue += Clock.Delta * speed * EdgeSpeed;
            return;
        }
        ActivateConveyor(false);
        StopUnloading();
    }

    private void Fill()
    {
        if (currentEndValue >= Full) return;
        currentEndValue += Clock.Delta * speed * EdgeSpeed;
        if (currentEndValue < Full) return;
        currentEndValue = Full;
        if (asphaltParticles) asphaltParticles.Play();
        if (unloader) unloader.Unload(true);
    }

    private void StopUnloading()
    {
        if (unloader) unloader.Unload(false);
        StopParticles();
    }

    private void StopParticles()
    {
        if (asphaltParticles && asphaltParticles.IsPlaying) asphaltParticles.Stop();
    }

    private void ShowMaterial()
    {
        if (!conveyorMaterial) return;
        conveyorMaterial.Values.Set(phase, currentState);
        conveyorMaterial.Values.Set(start, currentStartValue);
        conveyorMaterial.Values.Set(end, currentEndValue);
    }

    // The mark on the ground where the material lands.

    private void ShowTarget()
    {
        Vector3 from = target!.Position + raycastOffset;
        if (Physics.Raycast(from, -Vector3.UnitY, out RayHit hit, FarthestGround, KrLayerManager.SolidObjects, TriggerQuery.Ignore))
            KrGroundIndicator.Show(hit.Point + new Vector3(0, MarkHeight, 0), indicatorSize);
    }
}

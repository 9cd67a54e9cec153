namespace Kr.MachineSystem;

/// <summary>
/// A belt that carries loose material off. The material runs from its start to its end before anything falls, and runs off it before the
/// belt stands still.
/// </summary>
public partial class KrConveyorBelt : KrMachineComponent
{
    private const float IndicatorReach = 50, IndicatorHeight = 0.1f;

    /// <summary>How far the edges of the material can run along the belt.</summary>
    private const float LastStart = 0.9f, LastEnd = 0.99f;

    /// <summary>Shares of the belt per second for each unit of its speed.</summary>
    private const float RunPerSpeed = 0.1f;

    private const float LongestPhase = 999;

    /// <summary>The ground below it is marked.</summary>
    public Transform? target;

    public bool showTargetIndicator;

    /// <summary>Where the look for the ground begins, from the target.</summary>
    public Vector3 raycastOffset = new(0, 15, 0);

    public float indicatorSize = 1;

    /// <summary>What the player sees fall off the end.</summary>
    public Particles? asphaltParticles;

    /// <summary>Gives the material to whatever stands below the end.</summary>
    public KrUnloadComponent? unloader;

    public float speed = 5;

    /// <summary>Metres per second with which the material leaves the belt.</summary>
    public float particleStartSpeed = 6;

    private static readonly ShaderValue startOfLoad = "Start", endOfLoad = "End", phase = "VertexDeformationAmount";

    private Material? conveyorMaterial;
    private float currentState, currentStartValue, currentEndValue;
    private bool unloading, active, stopRequested;

    public bool IsRunning => active;

    public override void InitComponent()
    {
        if (Get<MeshRenderer>() is { Material: { } shared } renderer)
        {
            conveyorMaterial = shared.Copy();
            renderer.Material = conveyorMaterial;
        }
        if (showTargetIndicator && target is null)
        {
            Log.Error("Target for indicator is missing!", Object);
            showTargetIndicator = false;
        }
        StopParticles();
        ActivateConveyor(false);
    }

    /// <summary>Hands the holder whose material is carried to the outlet.</summary>
    public void SetFillStateProvider(IKrFillState fillStateProvider)
    {
        if (unloader) unloader.SetFillStateProvider(fillStateProvider);
    }

    /// <summary>Starts the belt, or lets it run empty.</summary>
    /// <param name="force">Nothing more falls off its end.</param>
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

    /// <summary>Begins, or ends, with an empty belt.</summary>
    public void ActivateConveyor(bool active)
    {
        unloading = false;
        stopRequested = false;
        currentStartValue = 0;
        currentEndValue = 0;
        this.active = active;
        Show();
    }

    public override void UpdateComponent()
    {
        if (showTargetIndicator) ShowTarget();
        if (!active) return;
        if (asphaltParticles) asphaltParticles.StartSpeed = particleStartSpeed;
        if (unloader && unloader.componentParticleSystem) unloader.componentParticleSystem.startSpeed = particleStartSpeed;
        float way = Clock.Delta * speed;
        if (stopRequested) RunEmpty(way * RunPerSpeed);
        else Fill(way * RunPerSpeed);
        currentState = currentState > LongestPhase ? 0 : currentState + way;
        Show();
    }

    private void RunEmpty(float way)
    {
        if (currentStartValue < LastStart)
        {
            currentStartValue += way;
            return;
        }
        ActivateConveyor(false);
        StopUnloading();
    }

    private void Fill(float way)
    {
        if (currentEndValue < LastEnd) currentEndValue = MathF.Min(LastEnd, currentEndValue + way);
        if (currentEndValue < LastEnd) return;
        if (!unloading && asphaltParticles) asphaltParticles.Play();
        unloading = true;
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

    private void Show()
    {
        if (!conveyorMaterial) return;
        conveyorMaterial.Values.Set(startOfLoad, currentStartValue);
        conveyorMaterial.Values.Set(endOfLoad, currentEndValue);
        conveyorMaterial.Values.Set(phase, currentState);
    }

    private void ShowTarget()
    {
        Mesh? mesh = KrCargoManager.hookIndicatorMeshClear;
        Material? material = KrCargoManager.hookIndicatorMaterial;
        if (!mesh || !material) return;
        bool isGround = Physics.Raycast(target!.Position + raycastOffset, -Vector3.UnitY, out RayHit hit, IndicatorReach,
            KrLayerManager.SolidObjects, TriggerQuery.Ignore);
        if (!isGround) return;
        Vector3 place = hit.Point + new Vector3(0, IndicatorHeight, 0);
        Draw.Mesh(mesh, Matrix4x4.CreateScale(indicatorSize) * Matrix4x4.CreateTranslation(place), material, shadows: ShadowCasting.Off);
    }
}

namespace Kr.MachineSystem;

// Where concrete comes out, what the player sees of it, and what lies below.
public partial class KrConcretePouringComponent
{
    private const float FarthestGround = 50, MarkHeight = 0.1f, GrainsPerSecond = 30;

    /// <summary>Metres below the outlet within which nobody takes the mark for one on something else.</summary>
    private const float RightBelow = 3;

    /// <summary>The mark grows by this with each metre below the outlet, for a high boom is watched from far away.</summary>
    private const float MarkPerMetre = 0.06f;

    public Particles? fxParticleSystem;

    /// <summary>The stream on the chute, with the seconds that it lives while the chute is folded and while it is folded out.</summary>
    public Particles[] chuteExtensionParticles = [];
    public float[] chuteExtensionParticleDefaultLifeTime = [], chuteExtensionParticleExtendedLifeTime = [];

    /// <summary>What lies below this place takes the concrete. A chute that folds out has places of its own.</summary>
    public Transform? raycastTransform;
    public Transform? defaultParticleStartPoint, extensionParticleStartPoint;

    [Unused] public KrHingeSwingComponent? hingeExtension;
    public KrVisualExtension? visualStateExtension;

    /// <summary>Marks the place below the outlet.</summary>
    public bool showIndicator = true, indicatorIfActiveOnly = true;
    public float indicatorSize = 0.3f;

    private Vector3 raycastPosition;
    private int raycastLayer, lastExtensionState;
    private bool foundConcrete;

    /// <summary>The chute, if it can be folded out.</summary>
    public IKrPouringExtension? Extension { get; private set; }

    /// <summary>A form, bucket or tip lies straight below.</summary>
    public bool IsOverConcrete => foundConcrete;

    /// <summary>A form lies straight below, and not a bucket or a truck's drum.</summary>
    public bool IsOverForm { get; private set; }

    public bool CanPour => foundConcrete || KrLocationManager.Instance && KrLocationManager.Instance.OnConstructionSite(raycastPosition);

    private void FindExtension()
    {
        Extension = hingeExtension ? hingeExtension : null;
        if (visualStateExtension is { extensionGos.Length: > 0 } && visualStateExtension.CheckSetup()) Extension = visualStateExtension;
        if (!Extension.IsAlive()) return;
        if (defaultParticleStartPoint is null || extensionParticleStartPoint is null)
        {
            Log.Error("Start points not assigned. Fix this!", Object);
            return;
        }
        MoveTo(defaultParticleStartPoint);
    }

    private void MoveTo(Transform? startPoint)
    {
        if (startPoint is null) return;
        Transform.SetParent(startPoint, keepWorld: false);
        Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
    }

    private void SetUpEmitters()
    {
        raycastLayer = KrLayerManager.SolidObjects
            & ~KrLayerManager.Mask(KrLayer.M_CompIgnore, KrLayer.M_CompIgnore_Active, KrLayer.SolidPassThrough);
        if (componentParticleSystem)
        {
            componentParticleSystem.rate = GrainsPerSecond;
            componentParticleSystem.collidesWith = KrLayerManager.Mask(KrLayer.PavingGround);
            componentParticleSystem.onHit = OnParticleCollision;
            componentParticleSystem.emits = false;
        }
        if (fxParticleSystem) fxParticleSystem.Emits = false;
    }

    private void LookBelow()
    {
        raycastPosition = (raycastTransform ?? Transform).Position;
        if (Extension.IsAlive())
        {
            Transform? start = Extension.State switch
            {
                0 => defaultParticleStartPoint,
                1 => extensionParticleStartPoint,
                _ => null,
            };
            if (start is not null) raycastPosition = start.Position;
        }
        foundConcrete = IsOverForm = false;
        if (!Physics.Raycast(raycastPosition, -Vector3.UnitY, out RayHit hit, FarthestGround, raycastLayer, TriggerQuery.Ignore)) return;
        IsOverForm = hit.Collider.Object.Get<KrConcreteLogicParent>();
        foundConcrete = IsOverForm || TakesConcrete(hit.Collider.Object);
        if (componentParticleSystem) componentParticleSystem.lift = foundConcrete ? DepthBelow(hit.Point.Y) : 0;
        if (showIndicator && (IsPouring || !indicatorIfActiveOnly)) MarkPlace(hit);
    }

    /// <summary>In a form or right below the outlet, the mark is seen through boards and the edges of holes.</summary>
    private void MarkPlace(in RayHit below)
    {
        Vector3 place = below.Point + new Vector3(0, MarkHeight, 0);
        float size = MathF.Max(indicatorSize, below.Distance * MarkPerMetre);
        if (IsOverForm || below.Distance < RightBelow) KrGroundIndicator.Show(place, size);
        else KrGroundIndicator.ShowInSight(place, size);
    }

    /// <summary>Metres by which a hose that hangs too low ends below the boards' surface. No grain would land on it from there.</summary>
    private float DepthBelow(float surface)
    {
        const float Clear = 0.15f;
        return MathF.Max(0, surface + Clear - Transform.Position.Y);
    }

    /// <summary>It is a form, a drum or bucket, or a plant's tip.</summary>
    internal static bool TakesConcrete(SceneObject thing) =>
        thing.Get<KrConcreteLogicParent>() || thing.Get<KrConcreteGathererComponent>() || thing.Get<KrGravelPlantGatherer>()
        || thing.GetInParents<KrCargoObject>() is { } cargo && cargo.HasConcreteGatherer;

    public void EnableEmission(bool enable)
    {
        if (componentParticleSystem) componentParticleSystem.emits = enable;
        if (fxParticleSystem) fxParticleSystem.Emits = enable;
    }

    public void EnableChuteParticles(bool pouring, bool extended)
    {
        float[] life = extended ? chuteExtensionParticleExtendedLifeTime : chuteExtensionParticleDefaultLifeTime;
        for (int i = 0; i < chuteExtensionParticles.Length; i++)
        {
            Particles stream = chuteExtensionParticles[i];
            if (!stream) continue;
            if (pouring && !stream.IsPlaying) stream.Play();
            else if (!pouring && stream.IsPlaying) stream.Stop();
            if (i < life.Length) stream.StartLife = life[i];
        }
    }

    /// <summary>The outlet goes with the chute that is folded out or back.</summary>
    public void CheckExtension()
    {
        int now = Extension!.State;
        if (now == lastExtensionState) return;
        if (now == 1) MoveTo(extensionParticleStartPoint);
        else if (now == 0) MoveTo(defaultParticleStartPoint);
        EnableChuteParticles(IsPouring, now == 1);
        lastExtensionState = now;
    }
}

namespace Kr.VisualFx;

/// <summary>
/// A light that dazzles: where it stands, glows, rings and streaks appear on the camera's lens. <see cref="QuellumBatch"/> draws them.
/// </summary>
public sealed class Quellum : KrBehaviour
{
    private const float Faintest = 0.004f;

    public QuellumAtlas? _Atlas;
    public QuellumBatch? FlareBatch;
    public List<QuellumElement> Elements = [];

    /// <summary>It never moves, so its place is read only once.</summary>
    public bool isStatic;

    /// <summary>A machine's lamp, whose owner asks for <see cref="OnFixedUpdateOcclusion"/>.</summary>
    public bool isMachineFlare;

    /// <summary>In percent.</summary>
    public float GlobalScale = 100;

    /// <summary>Tint of all elements; its alpha is the brightness.</summary>
    public Color GlobalTintColor = Color.White;

    /// <summary>Beyond the greatest distance it is not seen; on the way there it grows smaller and fainter.</summary>
    public bool useMaxDistance = true, useDistanceScale = true, useDistanceFade = true;
    public float GlobalMaxDistance = 150;
    [Unused] public bool UseDistanceCurve;
    public Curve DistanceCurve = Curve.Linear(0, 0, 1, 1);

    /// <summary>It shines forwards: seen from the side it is smaller or fainter, and at a large angle it is gone.</summary>
    public bool UseAngleLimit, UseAngleScale, UseAngleBrightness = true, UseAngleCurve;
    public float maxAngle = 90;
    public Curve AngleCurve = Curve.Linear(0, 0, 1, 1);

    /// <summary>Layers that hide it.</summary>
    public int mask = 1;

    /// <summary>Looks for what hides it, with a ray towards the camera; two-sided, with one back as well.</summary>
    public bool RaycastPhysics, RaycastTwosided;

    /// <summary>How fast it goes when something comes before it.</summary>
    public float occlusionSpeed = 16;

    /// <summary>Share of the picture beyond its edge over which it fades out.</summary>
    public float OffScreenFadeDist = 0.2f;

    /// <summary>Grows and brightens near the picture's edge.</summary>
    [Unused] public bool useDynamicEdgeBoost;
    public float DynamicEdgeBoost = 1, DynamicEdgeBrightness = 0.1f, DynamicEdgeRange = 0.3f, DynamicEdgeBias = -0.1f;
    public Curve DynamicEdgeCurve = Curve.Lines((0, 0), (0.5f, 1), (1, 0));

    /// <summary>Grows and brightens near the picture's middle.</summary>
    [Unused] public bool useDynamicCenterBoost;
    public float DynamicCenterBoost = 1, DynamicCenterBrightness = 0.2f, DynamicCenterRange = 0.3f;

    /// <summary>It always takes part in the mesh of all flares.</summary>
    public bool neverCull;

    /// <summary>The place in the batch's list; -1 outside.</summary>
    internal int place = -1;

    internal Vector3 thisPosition, thisForward;
    internal float initialBrightness = 1, maxDot;
    private bool enableOnInit;

    public FlareOcclusion occlusion { get; } = new();

    /// <summary>Drawn in this frame.</summary>
    public bool isVisible { get; internal set; }

    public bool distOccluded { get; internal set; }

    public bool screenSpaceOccluded { get; internal set; }

    public bool Initialised { get; private set; }

    /// <summary>Switched off during the game: it stays in the batch, ready to be switched on again.</summary>
    public bool DisabledPlayMode { get; private set; }

    public float GlobalMaxDistanceSquared => GlobalMaxDistance * GlobalMaxDistance;

    public float GlobalBrightness
    {
        get => GlobalTintColor.A;
        set => GlobalTintColor = GlobalTintColor.WithAlpha(value);
    }

    /// <summary>Called by the owner once the flare's object stands.</summary>
    public override void Init()
    {
        initialBrightness = GlobalTintColor.A > 0 ? GlobalTintColor.A : Faintest;
        if (neverCull) occlusion._CullingState = CullingState.NeverCull;
        maxDot = float.Lerp(1, -1, Math.Clamp(maxAngle / 360, 0, 1));
        if (!_Atlas) Log.Error("Quellum without Atlas. Fix!", Object);
        else if (!PopulateFlareBatches()) return;
        if (!Initialised) Initialize();
        if (enableOnInit || !IsActiveAndEnabled) Activate(IsActiveAndEnabled);
        enableOnInit = false;
    }

    public void Initialize()
    {
        UpdatePosition();
        if (!_Atlas || !PopulateFlareBatches()) return;
        foreach (QuellumElement element in Elements) element.flare = this;
        if (FlareBatch!._atlas == _Atlas) FlareBatch.AddFlare(this);
        else Log.Error("this is not  good. fix!", Object);
        Initialised = true;
    }

    [Unused]
    public void ReInitialise()
    {
        Initialised = false;
        Initialize();
    }

    /// <summary>Finds the batch that draws it; tells whether there is one.</summary>
    public bool PopulateFlareBatches()
    {
        if (!FlareBatch) FlareBatch = QuellumBatch.Instance;
        return FlareBatch;
    }

    public void UpdatePosition()
    {
        thisPosition = Transform.Position;
        thisForward = Transform.Forward;
    }

    public void Activate(bool on)
    {
        if (!on)
        {
            DisabledPlayMode = true;
            occlusion.occluded = true;
            occlusion.occlusionScale = 0;
            return;
        }
        if (!Initialised && !FlareBatch && !PopulateFlareBatches())
        {
            enableOnInit = true;
            return;
        }
        if (!Initialised) Initialize();
        DisabledPlayMode = false;
        if (!RaycastPhysics) occlusion.occluded = false;
        if (occlusion._CullingState == CullingState.Culled) FlareBatch!.dirty = true;
        if (!neverCull) occlusion._CullingState = CullingState.Visible;
        occlusion.CullTimer = FlareBatch!.cullFlaresAfterTime;
    }

    /// <summary>Looks whether something stands between it and the camera.</summary>
    public void OnFixedUpdateOcclusion()
    {
        if (!RaycastPhysics || !FlareBatch) return;
        if (!isStatic) UpdatePosition();
        Vector3 eye = FlareBatch.gameCameraPosition;
        occlusion.occluded = Physics.Linecast(thisPosition, eye, out _, mask, TriggerQuery.Ignore)
            || RaycastTwosided && Physics.Linecast(eye, thisPosition, out _, mask, TriggerQuery.Ignore);
    }

    protected override void OnEnable() => Activate(true);

    protected override void OnDisable() => Activate(false);

    protected override void OnDestroy()
    {
        if (FlareBatch) FlareBatch.RemoveFlare(this);
        base.OnDestroy();
    }
}

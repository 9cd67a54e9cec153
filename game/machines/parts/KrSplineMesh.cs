namespace Kr.MachineSystem;

/// <summary>A hose between moving parts of a machine. Its shape is made anew whenever one of these parts has moved.</summary>
public sealed partial class KrSplineMesh : KrMachineComponent
{
    private const int USUAL_SAMPLES = 6;

    /// <summary>A part that bends the hose, and how it stood when the shape was made.</summary>
    private sealed class MovementComponentWrapper(KrMovementComponent component)
    {
        public readonly KrMovementComponent component = component;
        public float oldState = float.MaxValue;
    }

    /// <summary>Metres.</summary>
    public float shapeRadius = 0.03f;

    /// <summary>Points round the hose.</summary>
    public int shapeSamples = 5;

    /// <summary>Devices with little memory go without it.</summary>
    public bool isOptional;
    public bool createUVs;
    public List<KrBezier> splines = [];

    private readonly List<KrPoint> cachedPoints = [];
    private readonly List<MovementComponentWrapper> stateWrapper = [];
    private KrShape2d shape;
    private Mesh? mesh;

    private float oldArticulatedState;

    private bool IsLeftOut => isOptional && KrDeviceSpecs.isLowMemoryDevice;

    private KrArticulatedComponent? Hinge => splines.Count > 0 ? splines[0].articulatedComponent : null;

    public override void InitComponent()
    {
        if (IsLeftOut || Get<MeshRenderer>() is not { } look || !look) return;
        if (!look.Mesh) look.Mesh = new Mesh("Hose");
        mesh = look.Mesh;
        if (shapeSamples <= 1) shapeSamples = USUAL_SAMPLES;
        shape = KrShape2d.SampleCircleWithSoftEdges(shapeSamples, shapeRadius);
        InitLocalMesh();
        FillComponentWrapper();
        UpdateMesh();
    }

    /// <summary>Lists the parts that bend the hose, each once.</summary>
    public void FillComponentWrapper()
    {
        if (Hinge) return;
        stateWrapper.Clear();
        foreach (KrBezier spline in splines)
        {
            Follow(spline.aMovementComponent);
            Follow(spline.bMovementComponent);
        }
    }

    private void Follow(KrMovementComponent? part)
    {
        if (part && !stateWrapper.Exists(known => known.component == part)) stateWrapper.Add(new(part));
    }

    public override void UpdateComponent()
    {
        if (!IsLeftOut && HasChanged()) UpdateMesh();
    }

    public bool HasChanged()
    {
        if (Hinge is { } hinge && hinge) return hinge.SteerState != oldArticulatedState || hinge.IsBending;
        foreach (MovementComponentWrapper part in stateWrapper) if (part.component.state != part.oldState) return true;
        return false;
    }

    public override void OnRestore()
    {
        base.OnRestore();
        UpdateMesh();
    }

    public override void OnTransportModeChanged(bool enable) => UpdateMesh();

    public override void OnSelfDestruct() => mesh = null;

    private void RememberStates()
    {
        if (Hinge is { } hinge && hinge)
        {
            oldArticulatedState = hinge.SteerState;
            return;
        }
        foreach (MovementComponentWrapper part in stateWrapper) part.oldState = part.component.state;
    }
}

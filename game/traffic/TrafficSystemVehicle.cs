using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.TrafficSystem;

/// <summary>
/// A car of the traffic. It follows its lane exactly, whatever its speed; only a machine that runs into it can push it out of there.
/// Its object lies in the middle between its axles.
/// </summary>
public sealed partial class TrafficSystemVehicle : KrBehaviour
{
    /// <summary>Metres: from one axle to the other, and from each to the end of the car.</summary>
    public float wheelbase = 2.6f, frontOverhang = 0.9f, rearOverhang = 0.9f;

    /// <summary>The box that others run into: its lower edge is off the ground while the car drives.</summary>
    public Vector3 size = new(1.8f, 1.4f, 4.4f);

    /// <summary>Tonnes.</summary>
    public float mass = 1.5f;

    public float wheelRadius = 0.33f;

    /// <summary>The front wheels first.</summary>
    public Transform[] wheels = [];

    /// <summary>Takes the colour of the car.</summary>
    public MeshRenderer? paint;

    /// <summary>Their lamp glass lights up.</summary>
    public MeshRenderer[] lampRenderers = [];

    public SceneObject[] headLamps = [], tailLamps = [];

    /// <summary>Lights the road at night.</summary>
    public Lamp? beam;

    public KrNPCVehicleSoundImplementation m_Sound = new();

    private KrVehicleLightsImplementation lights = null!;
    private Body body = null!;
    private BoxCollider box = null!;

    private float Length => rearOverhang + wheelbase + frontOverhang;

    /// <summary>Called once, when the car has been made.</summary>
    internal void SetUp()
    {
        Object.SetLayerOfAll((int)KrLayer.NPC_Systems);
        lights = new KrVehicleLightsImplementation(lampRenderers);
        box = Object.Add<BoxCollider>(static made => made.Enabled = false);
        body = Object.Add<Body>(made =>
        {
            made.Enabled = false;
            made.Mass = mass;
            made.AngularDrag = 0;
            made.Interpolate = true;
        });
        SetBox(Bumper);
        m_Sound.Init(this);
        if (beam) beam.Enabled = false;
        Object.SetActive(false);
    }

    /// <summary>Begins to drive at a place on a lane, as if it had come along.</summary>
    internal void EnterRoad(TrafficLane lane, float distance)
    {
        if (paint) paint.Tint = Pooling.KrStaticCarPool.CarColors[chance.Next(Pooling.KrStaticCarPool.CarColors.Length)];
        Object.SetActive(true);
        Begin(lane, distance);
        PlaceAt(along);
    }

    internal void LeaveRoad()
    {
        m_Sound.Enable(false);
        ShowLamps(false);
        lights.SetLight(default);
        if (beam) beam.Enabled = false;
        SetSolid(false);
        Forget();
    }
}

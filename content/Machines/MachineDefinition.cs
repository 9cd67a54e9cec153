using Kr.Content.Sounds;

namespace Kr.Content.Machines;

/// <summary>
/// All that makes a machine: its row in the catalogue, its model, its rig and its voice. Each machine is a class in a file of its own,
/// derived from its family and made known by its <see cref="MachineAttribute{T}"/>.
/// </summary>
public abstract class MachineDefinition
{
    /// <summary>Footprints are rounded up to this many metres.</summary>
    private const float Rounding = 0.05f;

    private readonly Lazy<Bounds> footprint;

    protected MachineDefinition() => footprint = new(Measure);

    public KrMachine.MachineID Id => Row.Id;

    public abstract CatalogueRow Row { get; }

    public abstract KrMachine.MachineClass Class { get; }

    public virtual KrMachineType Type => KrMachineType.Vehicle;

    /// <summary>
    /// The space that the machine needs on the road, as wide to the left as to the right, in the frame of its main body. It is measured on
    /// the model when it is first wanted, which takes some milliseconds. Machines whose arms reach over their neighbours give less.
    /// </summary>
    public virtual Bounds Footprint => footprint.Value;

    /// <summary>Cells of the loading grid on its bed for goods: across, up and along. None without such a bed.</summary>
    public virtual Int3 GoodsBed => default;

    /// <summary>On a trailer its front may hang over the neck. Not where the front wheels are all that there is.</summary>
    internal virtual bool ReachesOverNeck => true;

    /// <summary>In km/h, when it starts at full throttle on level ground. It has to be at least as quick as this.</summary>
    public virtual float SpeedAfterThreeSeconds => 10;

    /// <summary>Null for machines without one, such as trailers and tower cranes.</summary>
    internal virtual EngineKind? Engine => null;

    /// <summary>One of the horns in <see cref="MachineSounds"/>.</summary>
    internal virtual string Horn => "horn_low";

    /// <summary>A loader that can change its shovel for the tools of <see cref="FrontTools"/>.</summary>
    internal virtual bool HasFrontCoupler => false;

    /// <summary>A wheeled excavator that can change its bucket for the tools of <see cref="ArmTools"/>.</summary>
    internal virtual bool HasArmCoupler => false;

    /// <summary>Builds the model anew, before it is baked. The coarse one has the same parts and is seen from afar.</summary>
    public abstract Model BuildModel(bool coarse);

    /// <summary>What this machine has on its model and its siblings have not.</summary>
    protected virtual void AddExtras(Model model) { }

    /// <summary>Makes the machine of its model.</summary>
    internal abstract SceneObject BuildTemplate();

    /// <summary>A footprint on the ground, as wide to the left as to the right. Written for a model of size 1.</summary>
    protected static Bounds OnGround(double half, double rear, double top, double front, double size = 1) =>
        Bounds.FromMinMax(new Vector3((float)-half, 0, (float)rear) * (float)size,
            new Vector3((float)half, (float)top, (float)front) * (float)size);

    /// <param name="height">Metres to which it lifts.</param>
    protected static KrMachine.MachineData.FunctionCategory Job(KrMachineCategory job, KrMachineCategoryRank rank, float height = 0) =>
        new(job, rank, height);

    private Bounds Measure()
    {
        Bounds drawn = BuildModel(coarse: true).MeasureBounds();
        float half = RoundUp(MathF.Max(-drawn.Min.Z, drawn.Max.Z));
        return Bounds.FromMinMax(new(-half, 0, -RoundUp(-drawn.Min.X)), new(half, RoundUp(drawn.Max.Y), RoundUp(drawn.Max.X)));
    }

    private static float RoundUp(float metres) => MathF.Ceiling(metres / Rounding) * Rounding;
}

using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>What a machine's own parts say of its size, so that no figure is written down a second time.</summary>
/// <param name="Digs">Cubic metres that the bucket on its arm takes; 0 without one, as all that follows.</param>
/// <param name="Loads">The same of the bucket in front.</param>
/// <param name="Carries">The same of its bed or drum.</param>
/// <param name="Reach">Metres that the teeth of a digger come from what its arm swings about.</param>
public sealed record KrMachineFigures(float Digs, float Loads, float Carries, float Reach)
{
    private const KrMachineCategory Carrying =
        KrMachineCategory.TransportSoil | KrMachineCategory.TransportAsphalt | KrMachineCategory.TransportConcrete;

    /// <summary>The share of boom and stick to which an arm comes from the boom's foot when it is pushed out.</summary>
    private const float Straight = 0.95f;

    private static readonly Dictionary<KrMachine.MachineID, KrMachineFigures> known = [];

    /// <summary>Measured on the machine itself or, where the company has none in the world, on one that is made for a moment.</summary>
    public static KrMachineFigures Of(KrMachine.MachineData machine)
    {
        if (known.TryGetValue(machine.machineID, out KrMachineFigures? found)) return found;
        if (machine.machineInstance) found = Measure(machine.machineInstance.Object);
        else
        {
            SceneObject? made = Resources.Exists<Template>($"KrVehicles/{machine.machineID}")
                ? Resources.Create($"KrVehicles/{machine.machineID}") : null;
            if (!made) return new(0, 0, 0, 0);
            found = Measure(made);
            made.DestroyNow();
        }
        return known[machine.machineID] = found;
    }

    /// <summary>The frame in which a machine was last made to be measured.</summary>
    private static int lastMeasured = -1;

    /// <summary>
    /// Goes on at once, or as soon as these machines are known. Nothing stands still for it: models are loaded in the background, and no
    /// two machines are made in the same frame.
    /// </summary>
    public static void Await(IEnumerable<KrMachine.MachineData> machines, Action goOn)
    {
        if (machines.FirstOrDefault() is not { } first)
        {
            goOn();
            return;
        }
        if (IsKnown(first))
        {
            Next();
            return;
        }
        Task model = KrMachineManager.Instance.LoadModelAhead(first);
        MainThread.Work(() => { model.Wait(); return first; }, loaded => MeasureInTurn(loaded, Next));

        void Next() => Await(machines.Skip(1), goOn);
    }

    private static void MeasureInTurn(KrMachine.MachineData machine, Action goOn)
    {
        if (!IsKnown(machine) && lastMeasured == Clock.Frame)
        {
            MainThread.Post(() => MeasureInTurn(machine, goOn));
            return;
        }
        if (!IsKnown(machine)) lastMeasured = Clock.Frame;
        Of(machine);
        goOn();
    }

    public static bool IsKnown(KrMachine.MachineData machine) => machine.machineInstance || known.ContainsKey(machine.machineID);

    /// <summary>What it takes at once at some work. For any other than digging, loading and carrying: 0.</summary>
    public float VolumeFor(KrMachineCategory work) => work switch
    {
        KrMachineCategory.Excavator => Digs,
        KrMachineCategory.FrontLoader => Loads,
        _ => (work & Carrying) != 0 ? Carries : 0,
    };

    /// <summary>What this company makes of a volume, as the cab tells it.</summary>
    public static string TellVolume(float volume)
    {
        volume *= KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        return KrText.machine_volume.Translate(Written.Number(volume, FormatOf(volume)));
    }

    /// <summary>
    /// What it holds, how far it reaches and what it weighs, in one line. Of a machine with a bucket at each end, there is only room for
    /// what these hold.
    /// </summary>
    /// <param name="work">For which somebody wants it; None for all that it does.</param>
    public static string Describe(KrMachine.MachineData machine, KrMachineCategory work = KrMachineCategory.None)
    {
        KrMachineFigures figures = Of(machine);
        float volume = figures.VolumeFor(work);
        if (volume == 0 && figures is { Digs: > 0, Loads: > 0 })
            return $"{figures.TellVolumeFor(KrMachineCategory.Excavator)} · {figures.TellVolumeFor(KrMachineCategory.FrontLoader)}";
        if (volume == 0) volume = MathF.Max(figures.Digs, MathF.Max(figures.Loads, figures.Carries));
        int pallets = machine.goodsBed.x * machine.goodsBed.z;
        return string.Join(" · ", new[]
        {
            volume > 0 ? TellVolume(volume) : "",
            pallets > 0 ? KrText.machine_pallets.Translate(pallets) : "",
            figures.Reach > 0 ? KrText.machine_reach.Translate(Written.Number(figures.Reach, "0")) : "",
            machine.tonnes > 0 ? KrText.machine_tonnes.Translate(Written.Number(machine.tonnes, "0.#")) : "",
        }.Where(static figure => figure.Length > 0));
    }

    private string TellVolumeFor(KrMachineCategory work) => Written.Labelled(
        KrMachine.MachineData.FunctionCategory.GetCategoryLocaKey(work).Translate(), TellVolume(VolumeFor(work)));

    /// <summary>How many digits of cubic metres are told. Half of the smallest bucket would otherwise look like all of it.</summary>
    public static string FormatOf(double volume) => volume < 1 ? "0.##" : "0.#";

    /// <summary>What kind of machine it is and what it can do. Each name begins as it does on a line of its own.</summary>
    public static string DescribeKind(KrMachine.MachineData machine) => string.Join(" · ", machine.functionCategories
        .Select(static job => job.GetCategoryLocaKey()).Where(static name => name != KrText.Undefined).Distinct()
        .Select(static name => name.Translate()).Prepend(machine.KindName));

    /// <param name="machine">Its template, or the machine itself in whatever pose.</param>
    public static KrMachineFigures Measure(SceneObject machine)
    {
        KrDiggingComponent[] buckets = [.. machine.GetAllInChildren<KrDiggingComponent>(includeInactive: true)];
        KrDiggingComponent[] onArm = Array.FindAll(buckets, static bucket => !bucket.isFrontLoader);
        float carries = machine.GetAllInChildren<KrBulkCargoComponent>(includeInactive: true).Select(static bed => bed.fillAmount)
            .Concat(machine.GetAllInChildren<KrConcreteGathererComponent>(includeInactive: true).Select(static drum => drum.maxFillAmount))
            .Append(0).Max();
        return new(LargestOf(onArm), LargestOf(buckets.Except(onArm)), carries, onArm.Select(ReachOf).Append(0).Max());
    }

    private static float LargestOf(IEnumerable<KrDiggingComponent> buckets) =>
        buckets.Select(static bucket => bucket.fillAmount).Append(0).Max();

    private static float ReachOf(KrDiggingComponent bucket)
    {
        Transform? stick = bucket.forAndBackMovementComponent is var part && part ? part!.Transform : bucket.Transform.Parent;
        if (stick?.Parent is not { } boom) return 0;
        return ReachOf(bucket.Transform.Position, stick.Position, boom.Position, axis: (boom.Parent ?? boom).Position);
    }

    /// <param name="bucket">On which the bucket turns.</param>
    /// <param name="boom">Its foot.</param>
    /// <param name="axis">What the arm swings about.</param>
    public static float ReachOf(Vector3 bucket, Vector3 stick, Vector3 boom, Vector3 axis) =>
        Straight * (Vector3.Distance(bucket, stick) + Vector3.Distance(stick, boom)) + KrUtil.Distance2d(boom, axis);
}

using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>What a machine's own parts say of its size, so that no figure is written down a second time.</summary>
/// <param name="Volume">Cubic metres that its bucket, bed or drum takes: the largest of them.</param>
/// <param name="Reach">Metres that the teeth of a digger come from what its arm swings about; 0 without such an arm.</param>
public sealed record KrMachineFigures(float Volume, float Reach)
{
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
            if (!made) return new(0, 0);
            found = Measure(made);
            made.DestroyNow();
        }
        return known[machine.machineID] = found;
    }

    /// <summary>The frame in which a machine was last made to be measured.</summary>
    private static int lastMeasured = -1;

    /// <summary>
    /// Tells what <see cref="Describe"/> says, at once or as soon as it is known. Nothing stands still for it: the model is loaded in the
    /// background, and no two machines are made in the same frame.
    /// </summary>
    public static void Tell(KrMachine.MachineData machine, Action<string> hear)
    {
        Task model = KrMachineManager.Instance.LoadModelAhead(machine);
        if (IsKnown(machine)) hear(Describe(machine));
        else MainThread.Work(() => { model.Wait(); return machine; }, loaded => TellInTurn(loaded, hear));
    }

    private static void TellInTurn(KrMachine.MachineData machine, Action<string> hear)
    {
        if (!IsKnown(machine) && lastMeasured == Clock.Frame)
        {
            MainThread.Post(() => TellInTurn(machine, hear));
            return;
        }
        if (!IsKnown(machine)) lastMeasured = Clock.Frame;
        hear(Describe(machine));
    }

    public static bool IsKnown(KrMachine.MachineData machine) => machine.machineInstance || known.ContainsKey(machine.machineID);

    /// <summary>
    /// What it holds for this company, as the cab tells it, how far it reaches and what it weighs, in one line.
    /// </summary>
    public static string Describe(KrMachine.MachineData machine)
    {
        KrMachineFigures figures = Of(machine);
        float volume = figures.Volume * KrSkillSystem.SkillProperties.GetEarthCapacityFactor();
        int pallets = machine.goodsBed.x * machine.goodsBed.z;
        return string.Join(" · ", new[]
        {
            volume > 0 ? KrText.machine_volume.Translate(Written.Number(volume, FormatOf(volume))) : "",
            pallets > 0 ? KrText.machine_pallets.Translate(pallets) : "",
            figures.Reach > 0 ? KrText.machine_reach.Translate(Written.Number(figures.Reach, "0")) : "",
            machine.tonnes > 0 ? KrText.machine_tonnes.Translate(Written.Number(machine.tonnes, "0.#")) : "",
        }.Where(static figure => figure.Length > 0));
    }

    /// <summary>How many digits of cubic metres are told. Half of the smallest bucket would else look like all of it.</summary>
    public static string FormatOf(double volume) => volume < 1 ? "0.##" : "0.#";

    /// <summary>What kind of machine it is and what it can do. Each name begins as it does on a line of its own.</summary>
    public static string DescribeKind(KrMachine.MachineData machine) => string.Join(" · ", machine.functionCategories
        .Select(static job => job.GetCategoryLocaKey()).Where(static name => name != KrText.Undefined).Distinct()
        .Select(static name => name.Translate()).Prepend(machine.KindName));

    /// <param name="machine">Its template, or the machine itself in whatever pose.</param>
    public static KrMachineFigures Measure(SceneObject machine)
    {
        KrDiggingComponent[] buckets = [.. machine.GetAllInChildren<KrDiggingComponent>(includeInactive: true)];
        float volume = buckets.Select(static bucket => bucket.fillAmount)
            .Concat(machine.GetAllInChildren<KrBulkCargoComponent>(includeInactive: true).Select(static bed => bed.fillAmount))
            .Concat(machine.GetAllInChildren<KrConcreteGathererComponent>(includeInactive: true).Select(static drum => drum.maxFillAmount))
            .Append(0).Max();
        return new(volume, buckets.Where(static bucket => !bucket.isFrontLoader).Select(ReachOf).Append(0).Max());
    }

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

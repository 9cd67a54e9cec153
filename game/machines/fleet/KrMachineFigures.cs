namespace Kr.MachineSystem;

/// <summary>What a machine's own parts say of its size, so that no figure is written down a second time.</summary>
/// <param name="Volume">Cubic metres that its bucket, bed or drum takes: the largest of them.</param>
/// <param name="Reach">Metres that the teeth of a digger come from what its arm swings about; 0 without such an arm.</param>
public sealed record KrMachineFigures(float Volume, float Reach)
{
    /// <summary>The share of boom and stick to which an arm comes from the boom's foot when it is pushed out.</summary>
    private const float STRAIGHT = 0.95f;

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
        float length = Vector3.Distance(bucket.Transform.Position, stick.Position) + Vector3.Distance(stick.Position, boom.Position);
        return STRAIGHT * length + (boom.Parent is { } house ? KrUtil.Distance2d(boom.Position, house.Position) : 0);
    }
}

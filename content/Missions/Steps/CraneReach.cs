namespace Kr.Content.Missions;

/// <summary>Tells whether the boom of a mobile crane comes to a place from where its machine stands.</summary>
internal static class CraneReach
{
    /// <summary>The share of a boom's length that is of use: it is never quite straight, and the last metres take long.</summary>
    private const float SHARE = 0.85f;

    /// <summary>Metres over a place at which a boom's tip has to be: room for hook and load.</summary>
    private const float ROOM = 4;

    /// <summary>The player's machine has such a boom, and stands too far away for it.</summary>
    public static bool IsTooShortFor(Vector3 place)
    {
        if (KrMachineManager.CurrentMachine is not { } machine || !machine || FindTip(machine) is not { } tip) return false;
        if (machine.transformChains is not [{ transformChain: [var column, var foot, ..] joints }, ..]) return false;
        float length = LengthOf(joints, tip) + LeftToSlide(machine), height = place.Y + ROOM - foot.Position.Y;
        float reach = MathF.Sqrt(MathF.Max(0, SHARE * SHARE * length * length - height * height));
        return KrUtil.Distance2d(column.Position, place) > reach;
    }

    /// <summary>Tower cranes stay where they are, and the crane behind a truck's cab has a coach of its own.</summary>
    private static Transform? FindTip(KrMachine machine)
    {
        if (machine.MachineType == KrMachineType.Stationary || TruckCraneCoach.IsTruckCrane) return null;
        return machine.GetInChildren<KrHookMovementComponent>() is var winch && winch ? winch!.ropeStart : null;
    }

    /// <summary>Metres from joint to joint, however the boom is folded.</summary>
    private static float LengthOf(Transform[] joints, Transform tip)
    {
        float length = Vector3.Distance(joints[^1].Position, tip.Position);
        for (int i = 2; i < joints.Length; i++) length += Vector3.Distance(joints[i - 1].Position, joints[i].Position);
        return length;
    }

    /// <summary>Metres by which the sections of a boom can still come out of each other.</summary>
    private static float LeftToSlide(KrMachine machine)
    {
        float left = 0;
        foreach (KrMachineComponent part in machine.machineComponents)
            if (part is KrMovementComponent { movementType: KrMovementComponent.KrMovementType.Translation, isStabilizer: false } section)
                left += (1 - section.state) * (section.highLimit - section.lowLimit);
        return left;
    }
}

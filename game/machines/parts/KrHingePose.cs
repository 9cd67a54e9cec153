namespace Kr.MachineSystem;

/// <summary>Where a loose part is on its machine, as saved games keep it.</summary>
internal static class KrHingePose
{
    public static (Vector3 Position, Quaternion Rotation) On(KrMachine machine, Transform part)
    {
        Transform main = machine.MainTransform!;
        return (main.ToLocalPoint(part.Position), Quaternion.Inverse(main.Rotation) * part.Rotation);
    }

    public static void Apply(KrMachine machine, Transform part, Vector3 position, Quaternion rotation)
    {
        Transform main = machine.MainTransform!;
        part.SetPose(main.ToWorldPoint(position), main.Rotation * rotation);
    }
}

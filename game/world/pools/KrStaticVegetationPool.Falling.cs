using Kr.MachineSystem;

namespace Kr.Pooling;

// Slender trees hold up no machine. They fall aside before it, and stand again when their tile comes back.
public sealed partial class KrStaticVegetationPool
{
    /// <summary>Metres round the player's machine within which trees are looked at, and km/h from which it pushes them over.</summary>
    private const float Reach = 12, Slowest = 0.5f;

    /// <summary>Degrees to which a tree falls, and per second and second by which it speeds up.</summary>
    private const float Lies = 84, Gathers = 150;

    /// <summary>Degrees per second with which a tree begins to fall, for each km/h of the machine.</summary>
    private const float Pushed = 6;

    private struct FallingTree
    {
        public Transform Trunk;
        public Quaternion Upright;
        public Vector3 Axis;
        public float Angle, Speed;
    }

    private readonly List<FallingTree> falling = [];

    private void KnockOver()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!machine || machine.AbsCurrentSpeed < Slowest) return;
        Vector3 place = machine.GetPosition();
        foreach (Grove grove in groves.Values)
            for (int i = grove.Slender.Count - 1; i >= 0; i--)
            {
                Transform tree = grove.Slender[i];
                if (!KrUtil.InRadius(place, tree.Position, Reach) || !IsTouched(machine, tree.Position)) continue;
                grove.Slender.RemoveAtBySwap(i);
                Vector3 aside = WayAside(machine.MainTransform!, tree.Position, machine.CurrentSpeed);
                falling.Add(new()
                {
                    Trunk = tree,
                    Upright = tree.Rotation,
                    Axis = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, aside)),
                    Speed = machine.AbsCurrentSpeed * Pushed,
                });
            }
    }

    /// <summary>Ahead and to the nearer side, so that the machine doesn't drive through the crown.</summary>
    private static Vector3 WayAside(Transform machine, Vector3 tree, float speed)
    {
        const float Ahead = 0.5f;
        float side = machine.ToLocalPoint(tree).X < 0 ? -1 : 1;
        return machine.Right * side + machine.Forward * (Ahead * MathF.Sign(speed));
    }

    private static bool IsTouched(KrMachine machine, Vector3 tree)
    {
        KrBounds box = machine.GetMachineTriggerBounds(combineWithCoupledMachine: false, backToTheWall: false);
        Vector3 off = Vector3.Transform(tree - machine.GetPosition(), Quaternion.Inverse(machine.GetRotation())) - box.center;
        return MathF.Abs(off.X) < box.size.X / 2 && MathF.Abs(off.Z) < box.size.Z / 2;
    }

    private void Topple()
    {
        for (int i = falling.Count - 1; i >= 0; i--)
        {
            FallingTree tree = falling[i];
            tree.Speed += Gathers * Clock.Delta;
            tree.Angle = MathF.Min(tree.Angle + tree.Speed * Clock.Delta, Lies);
            tree.Trunk.Rotation = Quaternion.CreateFromAxisAngle(tree.Axis, float.DegreesToRadians(tree.Angle)) * tree.Upright;
            if (tree.Angle < Lies) falling[i] = tree;
            else falling.RemoveAtBySwap(i);
        }
    }
}

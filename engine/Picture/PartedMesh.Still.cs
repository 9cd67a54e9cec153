using System.Numerics;

namespace Kr.Engine;

// A thing whose parts rest, such as a parked machine, is looked at once and not part by part in each frame.
public sealed partial class PartedMesh
{
    private Instance[] rest = [];
    private int seenPose = -1, seenShown;
    private bool isStill;

    /// <summary>
    /// Its parts neither move nor change their looks until this is set to false. It may still be moved as a whole, with its first part, and
    /// be hidden.
    /// </summary>
    public bool IsStill
    {
        get => isStill;
        set
        {
            isStill = value;
            seenPose = -1;
        }
    }

    /// <summary>Middle of all parts in the world and, in W, how far they reach.</summary>
    internal Vector4 Sphere { get; private set; }

    /// <summary>Beyond this distance none of the parts is drawn; 0 for none.</summary>
    internal float EndDistance { get; private set; }

    internal ReadOnlySpan<Instance> LookOnce()
    {
        int pose = Parts[0].Transform.Version, shown = 0;
        foreach (MeshRenderer part in Parts) if (part.IndexInAll >= 0) shown++;
        if (pose == seenPose && shown == seenShown && rest.Length == Parts.Length) return rest;
        seenPose = pose;
        seenShown = shown;
        if (rest.Length != Parts.Length) rest = new Instance[Parts.Length];
        var low = new Vector3(float.MaxValue);
        var high = new Vector3(float.MinValue);
        EndDistance = 0;
        for (int i = 0; i < Parts.Length; i++)
        {
            MeshRenderer part = Parts[i];
            rest[i] = default;
            if (part.IndexInAll < 0 || part.Mesh is not { } shape) continue;
            part.Locate(shape);
            rest[i] = ViewList.InstanceOf(part);
            var middle = new Vector3(part.Sphere.X, part.Sphere.Y, part.Sphere.Z);
            low = Vector3.Min(low, middle - new Vector3(part.Sphere.W));
            high = Vector3.Max(high, middle + new Vector3(part.Sphere.W));
            EndDistance = MathF.Max(EndDistance, part.EndDistance);
        }
        Sphere = low.X > high.X ? default : new((low + high) / 2, Vector3.Distance(low, high) / 2);
        return rest;
    }
}

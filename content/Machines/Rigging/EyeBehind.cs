namespace Kr.Content.Machines;

/// <summary>
/// Finds where the camera stands behind a machine: as near as it can, with the whole machine in the picture, its wheels right above the
/// instruments, the horizon a third below the top, and the way ahead in sight over the roof. Places are measured from the main part.
/// </summary>
internal sealed class EyeBehind
{
    /// <summary>Degrees from the middle of the picture down to the wheels, and up to the highest part.</summary>
    private const float ToWheels = 22, ToTop = 27;

    /// <summary>Share of the picture's width that a machine takes at most.</summary>
    private const float Widest = 0.22f;

    /// <summary>Places side by side on the way ahead, of which most have to be seen: a folded arm or a chimney may hide some.</summary>
    private const int Places = 5;

    /// <summary>Metres between two distances that are tried, and the last of them.</summary>
    private const float Step = 0.25f, Farthest = 40;

    private static readonly float widthPerMetre = 2 * MathF.Tan(MathF.PI / 6) * 16 / 9;
    private static readonly float slopeToWheels = Slope(KrCameraTargetVehicle.ToHorizon + ToWheels);
    private static readonly float slopeToTop = Slope(ToTop - KrCameraTargetVehicle.ToHorizon);

    private readonly Bounds footprint;

    /// <summary>From the main part's frame into that of each solid box, in which it is a cube of one metre round the origin.</summary>
    private readonly List<Matrix4x4> solids = [];

    /// <summary>Where the line from the camera to the lowest wheels passes the main part.</summary>
    private readonly float wheels = float.MaxValue;

    /// <summary>Metres from where on all of the machine is in the picture.</summary>
    private readonly float nearest;

    public EyeBehind(Rigging rig, SceneObject main)
    {
        footprint = rig.Footprint;
        foreach (BoxCollider box in rig.Root.GetAllInChildren<BoxCollider>())
        {
            Matrix4x4 cube = Matrix4x4.CreateScale(box.Size) * Matrix4x4.CreateTranslation(box.Center) * box.Transform.LocalToWorld;
            if (!box.IsTrigger && Matrix4x4.Invert(cube, out Matrix4x4 toCube)) solids.Add(main.Transform.LocalToWorld * toCube);
        }
        float top = float.MinValue;
        foreach (MeshRenderer part in rig.Root.GetAllInChildren<MeshRenderer>())
        {
            Matrix4x4 toMain = part.Transform.LocalToWorld * main.Transform.WorldToLocal;
            foreach (Vector3 corner in part.Mesh?.Vertices ?? [])
            {
                Vector3 place = Vector3.Transform(corner, toMain);
                wheels = MathF.Min(wheels, place.Y + place.Z * slopeToWheels);
                top = MathF.Max(top, place.Y - place.Z * slopeToTop);
                nearest = MathF.Max(nearest, 2 * MathF.Abs(place.X) / (Widest * widthPerMetre) - place.Z);
            }
        }
        nearest = MathF.Max(nearest, (top - wheels) / (slopeToWheels + slopeToTop));
    }

    /// <summary>The nearest place from where the ground is seen so many metres before the machine.</summary>
    public Vector3 Sees(float ahead)
    {
        float back = nearest;
        while (back < Farthest && !IsInSight(Eye(back), footprint.Max.Z + ahead)) back += Step;
        return Eye(back);
    }

    private Vector3 Eye(float back) => new(0, wheels + back * slopeToWheels, -back);

    private bool IsInSight(Vector3 eye, float ahead)
    {
        int seen = 0;
        for (int i = 0; i < Places; i++)
        {
            var place = new Vector3(float.Lerp(footprint.Min.X, footprint.Max.X, i / (Places - 1f)), 0, ahead);
            if (!solids.Exists(solid => Passes(Vector3.Transform(eye, solid), Vector3.Transform(place, solid)))) seen++;
        }
        return seen > Places / 2;
    }

    /// <summary>Whether a line passes through a cube of one metre round the origin.</summary>
    private static bool Passes(Vector3 from, Vector3 to)
    {
        const float Half = 0.5f;
        float enters = 0, leaves = 1;
        for (int axis = 0; axis < 3; axis++)
        {
            float way = to[axis] - from[axis], one = (-Half - from[axis]) / way, other = (Half - from[axis]) / way;
            enters = MathF.Max(enters, MathF.Min(one, other));
            leaves = MathF.Min(leaves, MathF.Max(one, other));
        }
        return enters < leaves;
    }

    private static float Slope(float degrees) => MathF.Tan(float.DegreesToRadians(degrees));
}

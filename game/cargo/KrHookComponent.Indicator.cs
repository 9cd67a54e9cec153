namespace Kr.MachineSystem;

// The mark on the ground below the hook or its load. While the hook is empty it points to the nearest cargo.
public partial class KrHookComponent
{
    private const float FarthestGround = 150;

    /// <summary>Metres from a load down to the farthest ground on which the mark is drawn.</summary>
    private const float FarthestMarkBelowLoad = 50;

    private const float SmallestMark = 0.5f;
    private const float LargestMark = 2.5f;

    /// <summary>Metres by which a load that has been set down may have sunk into what it stands on.</summary>
    private const float DeepestFoot = 0.2f;

    /// <summary>Metres at which the mark has its largest size, and within which it shows that cargo is near.</summary>
    private const float SizedUpTo = 50;
    private const float NearWithin = 10;

    /// <summary>Metres from the foot of a load up to what has to be seen of it.</summary>
    private const float OverFoot = 1;

    /// <summary>The pointer turns in eighths.</summary>
    private const float PointerStep = 45;

    /// <summary>Metres between two plates of the way to the goal, and from the mark to the first that is worth drawing.</summary>
    private const float PlatesApart = 2, NearestPlate = 3;

    /// <summary>Of a long way.</summary>
    private const int MostPlates = 14;

    /// <summary>Metres over the goal from which the ground is looked for at least.</summary>
    private const float AboveWay = 1;

    /// <summary>Of a plate, as a share of the mark's.</summary>
    private const float SizeOfPlate = 0.7f;

    /// <summary>The piece to which the player is led. The mark points to it, even if others are nearer.</summary>
    public KrCargoManager.CargoRef? Sought { get; set; }

    /// <summary>Where the player is led with what hangs on the hook.</summary>
    public Vector3? GoalOfLoad { get; set; }

    /// <summary>The place over which the hook has to come next, or its load, as far as it is known.</summary>
    public Vector3? Goal { get; private set; }

    /// <summary>The goal, if it is so near that the player has to see it from everywhere.</summary>
    public Vector3? GoalInReach
    {
        get
        {
            if (!IsStateActive || Goal is not { } goal) return null;
            float reach = IsLed || showWay ? KrCameraTargetCrane.OutOfReach : NearWithin;
            return KrUtil.Distance2d(goal, Transform.Position) < reach ? goal : null;
        }
    }

    /// <summary>A hint leads the player there. Otherwise the goal is just the nearest piece.</summary>
    public bool IsLed => IsLoaded ? GoalOfLoad is not null : IsSoughtFree;

    private bool IsSoughtFree => Sought is { IsInPlace: false, IsHooked: false } && Sought.obj;

    private Vector3? markedGround;
    private int frameOfMark = -1;

    /// <summary>Where the crane has set down its last load.</summary>
    private Vector3? placeOfLast;

    internal static int Houses => KrLayerManager.Mask(KrLayer.Default);

    private bool IsLoaded => HasConnectedCargo && ConnectedCargo;

    /// <summary>The lower end of the hook.</summary>
    public Vector3 Tip => Transform.ToWorldPoint(ropeOffset);

    /// <summary>The mark lies below this point.</summary>
    private Vector3 AboveMark => IsLoaded ? ConnectedCargo!.Transform.Position : Tip;

    /// <summary>Metres from the hook down to the mark. 0 where there is no ground.</summary>
    public float HeightOverGround => MarkedGround is { } ground ? Transform.Position.Y - ground.Y : 0;

    /// <summary>Where the mark lies. The view of the hook asks for it, too: it is looked for once a frame.</summary>
    private Vector3? MarkedGround
    {
        get
        {
            if (frameOfMark != Clock.Frame) markedGround = FindGround();
            frameOfMark = Clock.Frame;
            return markedGround;
        }
    }

    /// <summary>What hangs on the hook, or the hook itself.</summary>
    public Vector3 PlaceOfLoad =>
        IsLoaded ? ConnectedCargo!.Transform.Position + ConnectedCargo.Transform.Up * OverFoot : Transform.Position;

    /// <summary>Both ends of what hangs on the hook, at its foot, or the hook itself.</summary>
    public (Vector3 First, Vector3 Last) EndsOfLoad
    {
        get
        {
            if (!IsLoaded || ConnectedCargo!.cargoTrigger is not { } box || !box) return (Transform.Position, Transform.Position);
            Transform load = ConnectedCargo.Transform;
            Vector3 half = box.Size.X > box.Size.Z ? load.Right * (box.Size.X / 2) : load.Forward * (box.Size.Z / 2);
            return (load.Position + half, load.Position - half);
        }
    }

    /// <summary>Adds what the player has to see from everywhere: the load, and where it has to go, if that is within reach.</summary>
    public void AddSeen(List<Vector3> places)
    {
        if (!IsStateActive) return;
        places.Add(PlaceOfLoad);
        if (GoalInReach is { } goal) places.Add(goal);
    }

    /// <summary>Neither a house nor a piece hides the hook.</summary>
    public bool IsFreeFrom(Vector3 eye) =>
        !Physics.Linecast(eye, Transform.Position, out _, Houses | KrLayerManager.Mask(KrLayer.CargoObject), TriggerQuery.Ignore);

    /// <summary>How many lines of sight no house crosses: to hook and ground, and to the ground once hook and eye have come down.</summary>
    public int CountFree(Vector3 eye)
    {
        Vector3 down = HeightOverGround * Vector3.UnitY, ground = Transform.Position - down + OverFoot * Vector3.UnitY;
        return Count(Transform.Position, eye) + Count(ground, eye) + Count(ground, eye - down);

        static int Count(Vector3 place, Vector3 eye) => Physics.Linecast(place, eye, out _, Houses, TriggerQuery.Ignore) ? 0 : 1;
    }

    /// <summary>Adds the place below the hook, where that has to go, and where it was last.</summary>
    public void AddWorkplaces(List<Vector3> places)
    {
        if (!IsStateActive) return;
        if (MarkedGround is { } ground) places.Add(ground);
        if (Goal is { } goal) places.Add(goal);
        if (placeOfLast is { } last) places.Add(last);
    }

    private void DrawIndicator()
    {
        Vector3 from = AboveMark;
        KrCargoManager.CargoRef? next = FindNext(from);
        Goal = IsLoaded ? GoalOfLoad : next?.IndicatorPosition;
        if (MarkedGround is not { } ground || IsLoaded && from.Y - ground.Y > FarthestMarkBelowLoad) return;
        indicatorSize = KrMath.CovertValueRange(Vector3.Distance(from, ground), 0, SizedUpTo, SmallestMark, LargestMark);
        if (showWay && Goal is { } goal) DrawWay(ground, goal);
        if (next is not null) PointTo(next.IndicatorPosition, from, ground);
        else if (!IsLoaded || GoalOfLoad is not { } place || !KrHookMark.ShowEdge(FootOf(ConnectedCargo!), place, indicatorSize))
            KrHookMark.Show(KrCargoManager.hookIndicatorMeshClear, ground, indicatorSize, 0, 0);
    }

    private KrCargoManager.CargoRef? FindNext(Vector3 from)
    {
        if (!Manager || IsLoaded) return null;
        return IsSoughtFree ? Sought : Manager.NearestCargoToPosition(from);
    }

    /// <summary>The load itself is no ground.</summary>
    private Vector3? FindGround()
    {
        Vector3 from = IsLoaded ? AboveMark + DeepestFoot * Vector3.UnitY : AboveMark;
        for (int tries = 0; tries < 3; tries++)
        {
            if (!Physics.Raycast(from, -Vector3.UnitY, out RayHit ground, FarthestGround, solidNoGroundManipulator)) return null;
            if (!ConnectedCargo || ground.Collider.Object.GetInParents<KrCargoObject>() != ConnectedCargo) return ground.Point;
            from = ground.Point - new Vector3(0, 0.01f, 0);
        }
        return null;
    }

    /// <summary>Plates on the ground lead from the mark to the goal, on which the player looks from high above.</summary>
    private void DrawWay(Vector3 mark, Vector3 goal)
    {
        Vector3 way = (goal - mark) with { Y = 0 };
        float length = way.Length();
        if (length < NearestPlate) return;
        way /= length;
        float apart = MathF.Max(PlatesApart, length / MostPlates), above = MathF.Max(Transform.Position.Y, goal.Y + AboveWay);
        Matrix4x4 look = Matrix4x4.CreateScale(indicatorSize * SizeOfPlate) * Matrix4x4.CreateFromQuaternion(Turn.Look(way));
        for (float far = apart; far < length; far += apart)
        {
            Vector3 from = (mark + way * far) with { Y = above };
            if (!Physics.Raycast(from, -Vector3.UnitY, out RayHit hit, FarthestGround, solidNoGroundManipulator)) continue;
            look.Translation = hit.Point;
            KrDrillingGuide.ShowPlate(look);
        }
    }

    private void PointTo(Vector3 cargo, Vector3 from, Vector3 ground)
    {
        float turn = float.RadiansToDegrees(MathF.Atan2(cargo.X - ground.X, cargo.Z - ground.Z));
        float away = new Vector2(cargo.X - from.X, cargo.Z - from.Z).Length();
        Mesh? mesh = KrCargoManager.hookIndicatorMeshDirection
            ? KrCargoManager.hookIndicatorMeshDirection
            : KrCargoManager.hookIndicatorMeshClear;
        float nearness = KrMath.CovertValueRange(away, 0, NearWithin, 0, 1);
        KrHookMark.Show(mesh, ground, indicatorSize, MathF.Round(turn / PointerStep) * PointerStep, nearness);
    }
}

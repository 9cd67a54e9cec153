using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// A dozer nods and sways over every bump, and its blade, far ahead, would cut each of them deeper into the ground. So it keeps to the plane
// on which the player left it: the earth at once, the rams as fast as they can.
public partial class KrFlattenComponent
{
    /// <summary>Metres by which the edge may leave the height that its lever gave it above the tracks, and its slant likewise.</summary>
    private const float MostTrim = 0.7f, MostSlant = 0.1f;

    /// <summary>Metres by which the blade may cut beside where it is seen.</summary>
    private const float MostUnseen = 0.35f;

    /// <summary>
    /// Metres of way after which a new slope counts as the ground's own. A machine whose blade cuts between its wheels needs more: its rear
    /// stands in the cut.
    /// </summary>
    public float slopeFollows = 25;

    /// <summary>Share of what is wrong that the rams mend in a second.</summary>
    private const float TrimRate = 2;

    /// <summary>Seconds without a cut after which the blade is out of the ground.</summary>
    private const float Pause = 0.5f;

    /// <summary>Lift and tilt keep the edge on the plane on which the player left it.</summary>
    public bool holdsLevel;

    /// <summary>
    /// The blade with which a machine levels ground. An edge that only helps a bucket, or holds a small excavator, doesn't count.
    /// </summary>
    public static KrFlattenComponent? Of(KrMachine machine) =>
        Array.Find(machine.machineComponents, static part => part is KrFlattenComponent { holdsLevel: true }) as KrFlattenComponent;

    /// <summary>Slants the blade.</summary>
    public KrMovementComponent? tiltComponent;

    /// <summary>Height of that plane under the edge, and how far it rises with each metre ahead and to the right.</summary>
    private float level, slope, slant;

    /// <summary>States in which the player left the parts.</summary>
    private float chosenLift, chosenTilt;
    private bool wasLiftPushed, wasTiltPushed;
    private double lastCut;

    /// <summary>From the edge to the plane: metres in its middle, and for each metre to the right.</summary>
    private float lifted, slanted;

    /// <summary>
    /// The blade cuts no deeper than the level plane of this transform: the wheels of a loader, whose bucket would reach far below them.
    /// </summary>
    public Transform? deepest;

    /// <summary>Where that is in this frame.</summary>
    private LevelPlane deepestPlane;

    /// <summary>Metres from where the blade has left the site within which it still belongs to the same piece of work.</summary>
    private const float StillAtWork = 25;

    /// <summary>How the player had the blade when it left the site and rose by itself, and where that was.</summary>
    private (float Lift, float Tilt, Vector3 Place)? leftAt;

    /// <summary>
    /// Metres by which the player holds the edge above the ground that the machine stands on; negative when it cuts. What the rams do to
    /// keep it level on a bumpy way is left out.
    /// </summary>
    public float Height
    {
        get
        {
            Vector3 edge = Transform.ToWorldPoint(points[points.Length / 2]);
            float now = machine.MainTransform!.ToLocalPoint(edge).Y - PointHeight;
            if (!holdsLevel || !movementComponent) return now;
            return now + (chosenLift - movementComponent.state) * MetresByState(movementComponent, edge);
        }
    }

    /// <summary>Beyond the site the blade is carried high. Whoever only backs up for the next push finds it where he had it.</summary>
    private void ComeBackDown(bool wasOnSite)
    {
        if (!holdsLevel || !movementComponent || !tiltComponent) return;
        Vector3 place = Transform.Position;
        if (wasOnSite && !onSite) leftAt ??= (chosenLift, chosenTilt, place);
        if (leftAt is not { } left) return;
        if (Vector3.Distance(left.Place, place) > StillAtWork)
        {
            leftAt = null;
            return;
        }
        if (!onSite || IsUndiggable(KrTerrainManager.GetStaticTerrainTextureIndices(place))) return;
        movementComponent.MoveToState(left.Lift);
        tiltComponent.MoveToState(left.Tilt);
        leftAt = null;
    }

    private float EdgeAt(int i, Vector3 point)
    {
        float edge = point.Y - PointHeight + lifted + slanted * points[i].X;
        return deepest is null ? edge : MathF.Max(edge, deepestPlane.HeightAt(point));
    }

    /// <summary>The level plane of a part, looked up once for many places.</summary>
    private readonly struct LevelPlane(Transform part)
    {
        private readonly Vector3 origin = part.Position, up = part.Up;

        public float HeightAt(Vector3 point) => origin.Y - ((point.X - origin.X) * up.X + (point.Z - origin.Z) * up.Z) / up.Y;
    }

    /// <summary>The ground bears an edge that stands on it.</summary>
    private void StandOnEdge()
    {
        const float SinksIn = 0.05f;
        Vector3 point = Transform.ToWorldPoint(points[points.Length / 2]);
        if (deepest is null || point.Y > deepestPlane.HeightAt(point) + PointHeight - SinksIn) return;
        if (movementComponent) movementComponent.blockNegativeInput = true;
        if (tiltComponent) tiltComponent.blockNegativeInput = true;
    }

    private void HoldLevel(float forward)
    {
        lifted = 0;
        slanted = 0;
        if (!holdsLevel || !movementComponent || !tiltComponent) return;
        if (hasCut) lastCut = Clock.Now;
        bool isFree = forward < 0 || Clock.Now > lastCut + Pause;
        Transform main = machine.MainTransform!;
        float follows = MathF.Min(1, MathF.Abs(forward) / slopeFollows);
        slope = float.Lerp(slope, main.Forward.Y, follows);
        slant = float.Lerp(slant, main.Right.Y, isFree ? 1 : follows);
        Choose(movementComponent, ref chosenLift, ref wasLiftPushed);
        Choose(tiltComponent, ref chosenTilt, ref wasTiltPushed);
        HoldHeight(movementComponent, forward, isFree || movementComponent.IsPushed);
        HoldSlant(tiltComponent, main.Right.Y);
    }

    /// <summary>A part runs on a little when it is let go.</summary>
    private static void Choose(KrMovementComponent part, ref float chosen, ref bool wasPushed)
    {
        if (part.IsPushed || wasPushed) chosen = part.state;
        wasPushed = part.IsPushed;
    }

    private void HoldHeight(KrMovementComponent lift, float forward, bool beginsAnew)
    {
        Vector3 edge = Transform.ToWorldPoint(points[points.Length / 2]);
        float metresByState = MetresByState(lift, edge);
        float given = edge.Y + (chosenLift - lift.state) * metresByState;
        if (beginsAnew) level = given;
        level = Math.Clamp(level + slope * forward, given - MostTrim, given + MostTrim);
        lifted = Math.Clamp(level - edge.Y, -MostUnseen, MostUnseen);
        Trim(lift, chosenLift + (level - given) / metresByState);
    }

    /// <summary>How far the edge rises on its arms' whole way.</summary>
    private static float MetresByState(KrMovementComponent lift, Vector3 edge) =>
        float.DegreesToRadians(lift.highLimit - lift.lowLimit) * ((edge - lift.Transform.Position) with { Y = 0 }).Length();

    /// <summary>In state 1 its right side is down.</summary>
    private void HoldSlant(KrMovementComponent tilt, float now)
    {
        float radiansByState = float.DegreesToRadians(tilt.highLimit - tilt.lowLimit);
        float wanted = Math.Clamp(now - slant, -MostSlant, MostSlant);
        slanted = (tilt.state - chosenTilt) * radiansByState - wanted;
        Trim(tilt, chosenTilt + wanted / radiansByState);
    }

    private static void Trim(KrMovementComponent part, float wanted) =>
        part.Trim((Math.Clamp(wanted, 0, 1) - part.state) * MathF.Min(1, Clock.Delta * TrimRate));
}

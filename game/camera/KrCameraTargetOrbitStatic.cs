using Kr.Localization;
using Kr.MachineSystem;

namespace Kr;

/// <summary>Circles around the machine and turns with its cab. Where that serves a place, the picture stands still instead.</summary>
public class KrCameraTargetOrbitStatic : KrCameraTargetOrbit
{
    /// <summary>Degrees from the machine's heading at the beginning.</summary>
    public int startLookAngle = 90;

    /// <summary>For a machine that digs behind its tail. It would hide that from all places but its flank.</summary>
    public bool staysAtFlank;

    /// <summary>The highest of these stays in the picture: the view rises and draws back with it.</summary>
    public Transform[] highParts = [];

    /// <summary>Finds the place near another that the arm serves all the time: marked ground, or boards on top of a house.</summary>
    public Func<Vector3, Vector3?>? findServed;

    /// <summary>Finds the bed into which the arm empties its bucket there. It belongs to the picture, too.</summary>
    public Func<Vector3, Vector3?>? findBed;

    /// <summary>Degrees from the boom's direction from which on it stands well beside what hangs on it, and the most for a view.</summary>
    private const float BesideBoom = 35, MostAside = 120;

    /// <summary>Degrees between where the view looks and a way that leads into the picture.</summary>
    private const float IntoPicture = 50;

    /// <summary>Degrees beside the middle of the picture at which the machine hides a served place, and at which it is outside.</summary>
    private const float Hidden = 35, Outside = 80;

    /// <summary>Seconds after which the served place is looked for again, and how fast a crane's view goes round, per second.</summary>
    private const float LooksAgain = 2, TurnSpeed = 1;

    /// <summary>Metres above a served place that are seen over a bank, and above a bed, where the bucket opens.</summary>
    private const float OverServed = 1, OverBed = 3;

    /// <summary>How much of a digger belongs to the picture of a hole without a truck: that is in the middle, and seen from near.</summary>
    private const float BesideHole = 0.5f;

    /// <summary>Where the arm mostly works, from the part that carries the view's mark.</summary>
    private Vector3 usualWork;

    /// <summary>From the machine's heading: now, where the view turns to, and where a crane's would look by itself.</summary>
    private float lookAngleStaticOrbit, targetLookAngle, ownAngle;

    private float lastHeading;
    private bool isTurned;
    private Vector3? served, bed;
    private double lastLook;

    public KrCameraTargetOrbitStatic() => cameraName = KrText.CameraTargetOrbitStatic;

    public override bool AllowLookAt => false;

    /// <summary>From 0 for a view of all that belongs to the work to 1 for one that only follows the tool.</summary>
    private float Closeness => tool is null ? 0 : KrMath.InverseLerp(UsualZoom, zoomMin, Manager.ZoomDistance);

    public override int GetOrder() => 4;

    protected override float OwnYaw => ForwardYaw + lookAngleStaticOrbit;

    protected override Vector3? Followed => findServed is null ? null : ComeCloser(Heading.Position);

    public override void InitComponent() => usualWork = Transform.LocalPosition * new Vector3(2, 0, 2);

    public override void AddSeen(List<Vector3> places)
    {
        if (served is not { } place) return;
        places.Add(place + OverServed * Vector3.UnitY);
        if (bed is { } truck) places.Add(truck + OverBed * Vector3.UnitY);
    }

    public override void SetActive()
    {
        if (SavedSwitchData) ReturnToSavedView();
        else Manager.EvalTilt(lerp: false);
        if (!isTurned) targetLookAngle = ownAngle = UsualAngle;
        FollowMachine();
    }

    public override void BeginAnew()
    {
        base.BeginAnew();
        isTurned = false;
    }

    private float YawTo(Vector3 place) => YawAlong(place - Heading.Position);

    /// <summary>Until the player turns the view, it begins on the side of the work.</summary>
    private float UsualAngle =>
        findWork?.Invoke(Heading.Position) is { } work && Heading.ToLocalPoint(work).X > 0 ? -startLookAngle : startLookAngle;

    protected override void FollowMachine()
    {
        served = null;
        LookForServed();
        GoRound(1);
        lookAngleStaticOrbit = targetLookAngle;
        lastHeading = ForwardYaw;
        base.FollowMachine();
    }

    /// <summary>The work there may be done meanwhile, except for the last load, which has to go into the truck.</summary>
    private void LookForServed()
    {
        lastLook = Clock.UnscaledNow;
        bed = findBed?.Invoke(Heading.Position);
        served = findServed?.Invoke(Heading.Position) ?? (bed is null ? null : served);
        if (isTurned) return;
        if (findServed is null) ownAngle = ChooseSide(ownAngle);
        else if (!staysAtFlank) targetLookAngle = served is { } place ? FindAngle(place) : UsualAngle;
        else if (bed is { } truck) // over the machine into its bed, and for a metre aside not from the other flank
            targetLookAngle = MathF.CopySign(startLookAngle, Heading.ToLocalPoint(truck).X + MathF.Sign(targetLookAngle));
    }

    /// <summary>The angle, or the same on the machine's other side where something stands in the way.</summary>
    protected virtual float ChooseSide(float angle) => angle;

    protected override void TurnView(float deltaTime)
    {
        float turned = served is null ? 0 : Turn.Difference(lastHeading, ForwardYaw); // by the cab: the picture stands still
        lookAngleStaticOrbit -= turned;
        targetLookAngle -= turned;
        lastHeading = ForwardYaw;
        if (Clock.UnscaledNow > lastLook + LooksAgain) LookForServed();
        GoRound(TurnSpeed * deltaTime);
        lookAngleStaticOrbit = KrGlide.LerpAngle(lookAngleStaticOrbit, targetLookAngle, lookSmoothing * deltaTime);
        Manager.SetLookAngle(OwnYaw);
    }

    /// <summary>A crane's view glides from one side to the other, unless the player has turned it.</summary>
    protected virtual void GoRound(float share)
    {
        if (findServed is null && !isTurned) targetLookAngle = KrGlide.LerpAngle(targetLookAngle, ownAngle, share);
    }

    /// <summary>Between the served place and the bed, or no further aside than usual, and never behind the machine.</summary>
    private float FindAngle(Vector3 place)
    {
        float way = YawTo(place), now = Turn.Difference(way, ForwardYaw + targetLookAngle), usual = MathF.Abs(startLookAngle);
        float aside = bed is { } truck ? Turn.Difference(way, YawTo(truck)) / 2 : Math.Clamp(now, -usual, usual);
        bool isOpposite = MathF.Abs(aside) > Outside; // either side will do: the view stays on its own
        return way - ForwardYaw + MathF.CopySign(Math.Clamp(MathF.Abs(aside), Hidden, Outside), isOpposite ? now : aside);
    }

    /// <summary>Turns the usual view until a way leads into the picture, beside the boom.</summary>
    protected void LookAlong(Vector3 way)
    {
        float beside = Turn.Difference(ForwardYaw + ownAngle, YawAlong(way));
        float wanted = Turn.Difference(0, ownAngle + beside - Math.Clamp(beside, -IntoPicture, IntoPicture));
        ownAngle = ChooseSide(MathF.CopySign(Math.Clamp(MathF.Abs(wanted), BesideBoom, MostAside), wanted));
    }

    /// <summary>The arm has left the way between hole and truck, and swings round the other way. Else the picture stands still.</summary>
    private bool IsAstray
    {
        get
        {
            if (served is not { } hole) return false;
            Vector3 end = bed ?? hole;
            float toHole = Turn.Difference(YawTo(tool!.Position), YawTo(hole)), toEnd = Turn.Difference(YawTo(tool.Position), YawTo(end));
            return MathF.Abs(toHole) + MathF.Abs(toEnd) > MathF.Abs(Turn.Difference(YawTo(hole), YawTo(end))) + Outside;
        }
    }

    /// <summary>All that belongs to the picture, the work in its middle. A raised bucket is as high over the truck as now.</summary>
    private protected override void Compose(ref KrCameraFit fit)
    {
        Vector3 axis = Heading.Position, towardsEye = Vector3.Transform(-Vector3.UnitZ, Turn.Euler(0, OwnYaw, 0));
        Vector3 work = served ?? Transform.Parent!.ToWorldPoint(usualWork);
        float share = tool is null || served is null || bed is not null || staysAtFlank ? 1 : BesideHole;
        fit.IncludeMachine(ComeCloser(machine.GetPosition() + share * machine.Length / 2 * towardsEye));
        foreach (Vector3 corner in machine.MachineBounds) // a backhoe is high in its middle only
        {
            Vector3 place = new(share * corner.X, staysAtFlank ? 0 : 2 * corner.Y, share * corner.Z);
            fit.IncludeMachine(ComeCloser(machine.GetPosition() + Vector3.Transform(place, machine.GetRotation())));
        }
        foreach (Transform part in highParts) fit.IncludeMachine(ComeCloser(axis with { Y = part.Position.Y + OverServed }));
        fit.Include(ComeCloser(work));
        if (tool is not null) fit.Include(Vector3.Lerp(axis with { Y = tool.Position.Y }, tool.Position, IsAstray ? 1 : Closeness));
        if (served is not null && bed is { } truck)
        {
            fit.Include(ComeCloser(truck + OverServed * Vector3.UnitY));
            if (tool is not null) fit.Include(ComeCloser(truck with { Y = MathF.Max(truck.Y, tool.Position.Y) }));
            work = (work + truck) / 2;
        }
        fit.LookAt(ComeCloser(work));
    }

    /// <summary>The nearer the player comes, the more all that the view shows draws together to the ground below the tool.</summary>
    private Vector3 ComeCloser(Vector3 place) =>
        tool is null ? place : Vector3.Lerp(place, tool.Position with { Y = machine.GetPosition().Y }, Closeness);

    /// <summary>From where the view stands now.</summary>
    protected override void TurnBy(float pan)
    {
        if (!isTurned) targetLookAngle = lookAngleStaticOrbit;
        isTurned = true;
        targetLookAngle += pan * panSpeed;
    }
}

using Kr.MachineSystem;

namespace Kr.TrafficSystem;

// What others run into. Only near the player's machines the car is a body; a blow pushes it off its lane, and it comes back by itself.
public sealed partial class TrafficSystemVehicle : ICollisionEnter
{
    /// <summary>Metres from a machine within which the car is solid; and nearer than which a machine was put down right here.</summary>
    private const float SolidWithin = 45, InTheWay = 8;

    /// <summary>Metres: lower edge of the box while the car drives, and while it lies on the ground.</summary>
    private const float Bumper = 0.35f, Sill = 0.02f;

    private const float Shock = 2.5f; // seconds of rest after a blow
    private const float WayBackLength = 7; // metres in which the car is back in its lane
    private const float Patience = 12; // seconds until it is given up

    /// <summary>Metres from the lane from which nobody finds back, and from which a body counts as pushed away.</summary>
    private const float TooFar = 3, Pushed = 0.6f;

    /// <summary>Metres up to which wheels can be seen to turn.</summary>
    private const float WheelsSeenFrom = 70;

    /// <summary>Metres by which a lane may leave the straight line of a driver's look, and of the shortest such line.</summary>
    private const float Bend = 0.35f, ShortestLook = 5;

    /// <summary>Tonnes below which nothing pushes a car off its lane: the wind rolls balls of dry brush against it.</summary>
    private const float Light = 0.02f;

    private const float HootAfter = 6, HootPause = 11, HootWithin = 11;

    private static readonly List<RayHit> ahead = [];

    private bool isSolid, isLoose;
    private float rest, obstacleAt, nextHoot;

    /// <summary>Where the car stood beside its lane after a blow, and the metres driven since then.</summary>
    private Vector3 aside;
    private Quaternion askew = Quaternion.Identity;
    private float returned;

    /// <summary>Pushed so far off the road that it can't drive on.</summary>
    public bool IsStranded => isLoose && rest > Patience;

    /// <summary>Pushed off its lane.</summary>
    public bool IsLoose => isLoose;

    /// <summary>Makes the car solid near a machine. False when one was put down on its very place.</summary>
    internal bool BecomeSolid(float distanceToMachine)
    {
        bool isNear = distanceToMachine < SolidWithin;
        if (isNear == isSolid || isLoose) return true;
        if (isNear && distanceToMachine < InTheWay) return false;
        SetSolid(isNear);
        return true;
    }

    private void SetSolid(bool value)
    {
        if (isSolid == value) return;
        isSolid = value;
        isLoose = false;
        SetBox(Bumper);
        body.UseGravity = false;
        if (value) PlaceAt(along); // it has driven on since it was last shown: so far behind, it would count as pushed away
        body.Enabled = value;
        box.Enabled = value;
    }

    private void SetBox(float bottom)
    {
        box.Center = new(0, (bottom + size.Y) / 2, (frontOverhang - rearOverhang) / 2);
        box.Size = new(size.X, size.Y - bottom, size.Z);
    }

    /// <summary>Looks for machines, cargo and wrecks on the way.</summary>
    internal void LookAhead()
    {
        obstacleAt = float.PositiveInfinity;
        if (isLoose || route.Count == 0) return;
        float reach = speed * speed / (2 * Braking) + speed + MachineGap + 3;
        float first = IsPassing ? Math.Max(0, passStart + Swerve * 0.7f - driven) : 0; // beside the machine that is being passed
        for (float from = first - 0.4f; from < reach - 1;)
        {
            float to = EndOfLook(from, reach);
            if (FindObstacle(from, to) is { } distance)
            {
                obstacleAt = driven + Math.Max(0, distance);
                return;
            }
            from = to;
        }
    }

    /// <summary>Metres before the car as far as which one can look from another place without leaving the lane.</summary>
    private float EndOfLook(float from, float to)
    {
        while (to - from > ShortestLook && IsBend(from, to)) to = (from + to) / 2;
        return to;
    }

    /// <summary>Whether the lane leaves the straight line between two places. In the middle an S would still meet it.</summary>
    private bool IsBend(float from, float to)
    {
        const float Share = 0.3f;
        Vector3 straight = Vector3.Lerp(PlaceOn(Front + from), PlaceOn(Front + to), Share);
        return !KrUtil.InRadius(PlaceOn(Front + float.Lerp(from, to, Share)), straight, Bend);
    }

    /// <summary>Metres before the car at which something stands between two places in its lane.</summary>
    private float? FindObstacle(float from, float to)
    {
        Vector3 start = PlaceOn(Front + from) + Vector3.UnitY;
        Vector3 way = PlaceOn(Front + to) + Vector3.UnitY - start;
        Physics.BoxCastAll(start, new(size.X / 2 + 0.1f, 0.4f, 0.2f), way, ahead, Turn.Look(way), way.Length(),
            KrLayerManager.SolidDynamicObjects, TriggerQuery.Ignore);
        foreach (RayHit hit in ahead)
        {
            bool isCar = hit.Collider.Object.Layer == (int)KrLayer.NPC_Systems;
            if (!isCar || !IsNoObstacle(hit.Collider.Get<TrafficSystemVehicle>())) return from + hit.Distance;
        }
        return null;
    }

    /// <summary>Cars in their lanes keep out of each other's way already.</summary>
    private bool IsNoObstacle(TrafficSystemVehicle? other) => other && (other == this || !other.isLoose && !other.IsPassing && !IsPassing);

    /// <summary>Whoever has to wait for a machine loses patience.</summary>
    private void Hoot()
    {
        if (StandsFor < HootAfter) nextHoot = HootAfter;
        if (StandsFor < nextHoot || obstacleAt - driven > HootWithin) return;
        nextHoot = StandsFor + HootPause;
        m_Sound.Horn();
    }

    public void OnCollisionEnter(Collision collision)
    {
        if (!isSolid || !collision.Body || collision.Body.Mass < Light || IsLeanedOn(collision.Object)) return;
        m_Sound.Horn();
        KrVehicleBase.HardestTouch(collision, out float blow); // who only scrapes along the car passes it fast, but hardly hits it
        KrTrafficFines.OnCollision(collision.Object.GetInParents<KrMachine>(), Object, MathF.Abs(blow));
        if (!isLoose) Loosen();
    }

    /// <summary>Cars that were pushed together still touch while the first of them drives on. That is no new blow.</summary>
    private bool IsLeanedOn(SceneObject other) => (isLoose || returned > 0) && other.GetInParents<TrafficSystemVehicle>();

    private void Loosen()
    {
        isLoose = true;
        passEnd = 0;
        rest = 0;
        speed = 0;
        SetBox(Sill);
        body.UseGravity = true;
    }

    private void RestBesideTheRoad(float time)
    {
        bool isAtRest = body.Velocity.LengthSquared() < 0.04f;
        rest = isAtRest ? rest + time : 0;
        bool isReady = rest >= Shock && (int)(rest / Shock) != (int)((rest - time) / Shock);
        if (!isReady || !TryDriveOn()) return;
        isLoose = false;
        SetBox(Bumper);
        body.UseGravity = false;
    }

    /// <summary>Drives on from the nearest place on the lane, if it can from there.</summary>
    private bool TryDriveOn()
    {
        const float Reach = 12, Step = 0.5f;
        Vector3 here = Transform.Position;
        float best = TooFar * TooFar;
        float nearest = -1;
        for (float at = Math.Max(0, along - Reach); at < along + Reach; at += Step)
        {
            float distance = Vector3.DistanceSquared(MiddleAt(at), here);
            if (distance >= best) continue;
            best = distance;
            nearest = at;
        }
        if (nearest < 0 || Transform.Up.Y < 0.95f || IsInForbiddenJunction(nearest)) return false;
        Quaternion straight = TurnAt(nearest);
        if (Turn.Angle(straight, Transform.Rotation) > 50) return false;
        along = nearest;
        aside = here - MiddleAt(nearest);
        askew = Quaternion.Normalize(Quaternion.Inverse(straight) * Transform.Rotation);
        returned = WayBackLength * 4;
        StandsFor = 0;
        return true;
    }

    private bool IsInForbiddenJunction(float at)
    {
        float left = at + wheelbase + frontOverhang;
        for (int i = 0; i < route.Count && left > 0; i++)
        {
            if (i > 0 && route[i].From is not null && !IsLetOnto(i)) return true;
            left -= route[i].Length;
        }
        return false;
    }

    private Vector3 MiddleAt(float at) => (PathAt(at) + PathAt(at + wheelbase)) / 2;

    private Quaternion TurnAt(float at) => Turn.Look(PathAt(at + wheelbase) - PathAt(at));

    /// <summary>Where the car is when its rear axle has come so far.</summary>
    private void FindPose(float at, out Vector3 place, out Quaternion turn)
    {
        Vector3 rear = PlaceOn(at);
        Vector3 way = PlaceOn(at + wheelbase) - rear;
        place = rear + way / 2;
        turn = Turn.Look(way);
        if (returned <= 0) return;
        float share = MathF.Exp(returned / WayBackLength - 4);
        place += aside * share;
        turn = Quaternion.Slerp(turn, turn * askew, share);
    }

    /// <summary>Gives the body the speed that brings it to its place in the lane within this step.</summary>
    private void SteerBody()
    {
        returned = Math.Max(0, returned - speed * Clock.Step);
        FindPose(along, out Vector3 place, out Quaternion turn);
        Vector3 way = place - body.Position;
        if (way.LengthSquared() > Pushed * Pushed)
        {
            Loosen();
            return;
        }
        Quaternion rotation = body.Rotation;
        Vector3 middle = body.CenterOfMass;
        way += Vector3.Transform(middle, turn) - Vector3.Transform(middle, rotation);
        Quaternion left = turn * Quaternion.Conjugate(rotation);
        if (left.W < 0) left = -left;
        body.Velocity = way / Clock.Step;
        body.AngularVelocity = new Vector3(left.X, left.Y, left.Z) * (2 / Clock.Step);
    }

    /// <summary>Called in each frame, for what moves smoothly between two physics steps.</summary>
    internal void Show()
    {
        if (!isSolid) PlaceAt(along + speed * (float)Math.Clamp(Clock.Now - Clock.PhysicsNow, 0, Clock.Step));
        if (speed < 0.01f || !KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, Transform.Position, WheelsSeenFrom)) return;
        float roll = driven / wheelRadius * (180 / MathF.PI) % 360;
        float steering = Turn.Difference(Turn.ToEuler(Transform.Rotation).Y, HeadingAt(along + wheelbase));
        for (int i = 0; i < wheels.Length; i++) wheels[i].LocalRotation = Turn.Euler(roll, i < 2 ? steering : 0, 0);
    }

    private float HeadingAt(float at)
    {
        Vector3 way = PathAt(at + 1) - PathAt(at - 1);
        return MathF.Atan2(way.X, way.Z) * (180 / MathF.PI);
    }

    private void PlaceAt(float at)
    {
        FindPose(at, out Vector3 place, out Quaternion turn);
        Transform.SetPose(place, turn);
    }
}

/*
 * Solves the contacts of eight pairs of bodies at once, one pair per lane of the wide vectors.
 * Prepare must run first in a substep: it sets the target speeds and effective masses of the
 * points and applies the stored impulses, which Iterate then corrects. Both gather velocities
 * through fromA and fromB, work on local copies and scatter them through toA and toB at the end.
 * Two lanes must therefore not write to the same body, or the later write would wipe out the
 * earlier one.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;
using Jitter2;
using static Kr.Engine.WideVector;

namespace Kr.Engine;

// The arithmetic of contacts, which takes most of the time of a step in which much lies loose on moving ground.
internal unsafe partial struct ContactBatch
{
    // Bytes from the beginning of a body's data. The velocity is followed by the angular velocity.
    private const int PositionOffset = 8, VelocityOffset = 20, AngularVelocityYOffset = 36, OrientationOffset = 68;

    /// <summary>A wider gap than this, in metres, may close within a substep, but no further than until they touch.</summary>
    private const float SpeculativeDistance = 0.02f;

    /// <summary>Metres of overlap that are left alone, so that resting bodies keep touching.</summary>
    private const float AllowedPenetration = 0.01f;

    /// <summary>Share of the remaining overlap that a substep takes away.</summary>
    private const float BiasFactor = 0.2f;

    /// <summary>Metres a second at most to end an overlap.</summary>
    private const float MaximumBias = 100;

    /// <summary>Once per substep: finds how deep the contacts are and begins with the impulses of the last substep.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Prepare(in TimeStep time, float relaxation)
    {
        Read(fromA, PositionOffset, out WideVector placeA, out _);
        Read(fromB, PositionOffset, out WideVector placeB, out _);
        Read(fromA, OrientationOffset, out WideVector axisA, out Vector256<float> cosA);
        Read(fromB, OrientationOffset, out WideVector axisB, out Vector256<float> cosB);
        ReadVelocities(fromA, out WideVector velocityA, out WideVector angularVelocityA);
        ReadVelocities(fromB, out WideVector velocityB, out WideVector angularVelocityB);
        Vector256<float> mass = massA + massB;
        for (int i = 0; i < depth; i++)
        {
            ref Point p = ref points[i];
            // The points are fixed in each body's own space, so turning them by the present
            // orientation makes the depth follow the bodies from substep to substep. The result is
            // positive along the normal when A's point lies beyond B's.
            WideVector overlap = Rotate(p.PlaceA, axisA, cosA) + placeA - (Rotate(p.PlaceB, axisB, cosB) + placeB);
            SetBias(ref p, overlap * p.Normal, time.InverseStepDt, relaxation);

            // Starting from the old impulses leaves Iterate only the difference to find. They must
            // go into the velocities here, because Iterate applies nothing but changes to them. A
            // is pushed against the normal, B along it.
            WideVector impulse = p.Normal * p.Impulse.X + p.Along * p.Impulse.Y + p.Across * p.Impulse.Z;
            velocityA -= impulse * massA;
            velocityB += impulse * massB;
            angularVelocityA -= Press(p, p.ArmA, inertiaA, out WideVector normalA, out WideVector alongA, out WideVector acrossA);
            angularVelocityB += Press(p, p.ArmB, inertiaB, out WideVector normalB, out WideVector alongB, out WideVector acrossB);
            // massA and massB are inverse masses. Together with what the point gains by turning,
            // they tell how much speed a unit impulse yields; its inverse turns missing speed into
            // impulse.
            p.Mass.X = Inverse(mass + p.Normal * (normalA + normalB));
            p.Mass.Y = Inverse(mass + p.Along * (alongA + alongB));
            p.Mass.Z = Inverse(mass + p.Across * (acrossA + acrossB));
        }
        WriteVelocities(toA, velocityA, angularVelocityA);
        WriteVelocities(toB, velocityB, angularVelocityB);
    }

    /// <summary>
    /// Sets two target speeds along the normal: Bias without and Push with the correction of
    /// overlap.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void SetBias(ref Point p, Vector256<float> overlap, float rate, float relaxation)
    {
        // A negative target lets the bodies approach just fast enough to meet: a gap of 0.05 m at
        // 100 substeps per second and relaxation 1 gives -5 m/s. Smaller gaps count as touching
        // and take the bounce, if there is one.
        Vector256<float> isApart = Vector256.LessThan(overlap, Vector256.Create(-SpeculativeDistance));
        p.Bias = Vector256.ConditionalSelect(isApart, overlap * rate * relaxation, p.Bounce);
        // The bounce serves one substep only; kept longer, it would drive the bodies apart again
        // in each one that follows.
        p.Bounce = Vector256<float>.Zero;
        // At 100 substeps per second, an overlap of 0.03 m gives (0.03 - 0.01) * 0.2 * 100 = 0.4
        // m/s.
        Vector256<float> push = Vector256.Max(Vector256<float>.Zero, overlap - Vector256.Create(AllowedPenetration)) * (BiasFactor * rate);
        push = Vector256.Min(push, Vector256.Create(MaximumBias));
        // The larger of push and bounce wins, so they don't add up. Without overlap the bias is
        // taken as it is, since a maximum with 0 would stop approaching bodies short of each
        // other.
        p.Push = Vector256.ConditionalSelect(Vector256.GreaterThan(push, Vector256<float>.Zero), Vector256.Max(push, p.Bias), p.Bias);
    }

    /// <summary>The angular velocity that the last impulses give a body, and how its point moves under one in each direction.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static WideVector Press(in Point p, in WideVector arm, in Inertia inertia, out WideVector normal, out WideVector along,
        out WideVector across)
    {
        // Here % is the cross product: arm % direction is the torque of a unit impulse, the
        // inverse inertia makes it angular velocity, and the product with the arm gives the speed
        // of the point.
        WideVector a = inertia.Transform(arm % p.Normal), b = inertia.Transform(arm % p.Along), c = inertia.Transform(arm % p.Across);
        normal = a % arm;
        along = b % arm;
        across = c % arm;
        return a * p.Impulse.X + b * p.Impulse.Y + c * p.Impulse.Z;
    }

    /// <summary>
    /// Gives 0 for a sum of 0, as when neither body can be moved, so that such a lane gets no
    /// correction instead of an infinite one.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<float> Inverse(Vector256<float> value) => Vector256.ConditionalSelect(
        Vector256.GreaterThan(value, Vector256<float>.Zero), Vector256<float>.One / value, Vector256<float>.Zero);

    /// <summary>Rotates vectors by quaternions.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static WideVector Rotate(in WideVector v, in WideVector axis, Vector256<float> cos)
    {
        // Holds for quaternions of length 1 only, and saves building a matrix. A quarter turn
        // about z takes (1, 0, 0) to (0, 1, 0).
        WideVector twice = axis % v * Vector256.Create(2f);
        return v + twice * cos + axis % twice;
    }

    /// <summary>Corrects the speeds of the bodies, point after point.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Iterate(bool endsOverlap)
    {
        ReadVelocities(fromA, out WideVector velocityA, out WideVector angularVelocityA);
        ReadVelocities(fromB, out WideVector velocityB, out WideVector angularVelocityB);
        for (int i = 0; i < depth; i++)
        {
            ref Point p = ref points[i];
            // Read anew for each point, so that it includes what the points before it have just
            // changed. The three directions of one point all work from this same speed.
            WideVector speed = velocityB + angularVelocityB % p.ArmB - (velocityA + angularVelocityA % p.ArmA);
            // Friction is bounded by the normal impulse from before this pass; the new one counts
            // from the next pass on.
            Vector256<float> limit = friction * p.Impulse.X;
            WideVector old = p.Impulse;
            // The total is clamped, not the correction: a pass may take back earlier impulse, but
            // the contact never pulls. With 3 stored and a correction of -5 the total becomes 0,
            // and -3 is applied.
            p.Impulse.X = Vector256.Max(old.X + p.Mass.X * ((endsOverlap ? p.Push : p.Bias) - p.Normal * speed), Vector256<float>.Zero);
            p.Impulse.Y = Within(limit, old.Y - p.Mass.Y * (p.Along * speed));
            p.Impulse.Z = Within(limit, old.Z - p.Mass.Z * (p.Across * speed));
            WideVector change = p.Impulse - old, impulse = p.Normal * change.X + p.Along * change.Y + p.Across * change.Z;
            velocityA -= impulse * massA;
            angularVelocityA -= inertiaA.Transform(p.ArmA % impulse);
            velocityB += impulse * massB;
            angularVelocityB += inertiaB.Transform(p.ArmB % impulse);
        }
        WriteVelocities(toA, velocityA, angularVelocityA);
        WriteVelocities(toB, velocityB, angularVelocityB);
    }

    /// <summary>
    /// Each friction direction is clamped by itself, so both together can reach about 1.4 times the
    /// limit.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<float> Within(Vector256<float> limit, Vector256<float> value) =>
        Vector256.Min(Vector256.Max(value, -limit), limit);

    /// <summary>Reads four numbers of each body.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Read(in Bodies bodies, int offset, out WideVector v, out Vector256<float> last)
    {
        Vector256<float> a = Four(bodies[0], bodies[4], offset), b = Four(bodies[1], bodies[5], offset);
        Vector256<float> c = Four(bodies[2], bodies[6], offset), d = Four(bodies[3], bodies[7], offset);
        Transpose(ref a, ref b, ref c, ref d);
        v = new WideVector(a, b, c);
        last = d;
    }

    /// <summary>
    /// Puts body n in the lower half and body n + 4 in the upper one, because the shuffles in
    /// Transpose work within each half. This way the lanes come out in the order of the bodies.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<float> Four(nint one, nint other, int offset) =>
        Vector256.Create(Vector128.Load((float*)(one + offset)), Vector128.Load((float*)(other + offset)));

    /// <summary>
    /// Swaps rows and columns in both halves: four bodies with x, y, z, w each become all x, all y,
    /// all z and all w. Doing it twice restores the input, so reading and writing share it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Transpose(ref Vector256<float> a, ref Vector256<float> b, ref Vector256<float> c, ref Vector256<float> d)
    {
        Vector256<float> abLow = Avx.UnpackLow(a, b), cdLow = Avx.UnpackLow(c, d);
        Vector256<float> abHigh = Avx.UnpackHigh(a, b), cdHigh = Avx.UnpackHigh(c, d);
        a = Avx.Shuffle(abLow, cdLow, 0x44);
        b = Avx.Shuffle(abLow, cdLow, 0xEE);
        c = Avx.Shuffle(abHigh, cdHigh, 0x44);
        d = Avx.Shuffle(abHigh, cdHigh, 0xEE);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void ReadVelocities(in Bodies bodies, out WideVector velocity, out WideVector angularVelocity)
    {
        // The fourth number after the velocity is already the angular velocity's x; only y and z
        // remain to be fetched.
        Read(bodies, VelocityOffset, out velocity, out Vector256<float> x);
        Vector256<float> a = Ends(bodies[0], bodies[1], bodies[4], bodies[5]), b = Ends(bodies[2], bodies[3], bodies[6], bodies[7]);
        // Each half holds y, z, y, z of two bodies; 0x88 picks the even places, all y, and 0xDD
        // the odd ones, all z.
        angularVelocity = new WideVector(x, Avx.Shuffle(a, b, 0x88), Avx.Shuffle(a, b, 0xDD));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<float> Ends(nint a, nint b, nint c, nint d) => Vector256.Create(Ends(a, b), Ends(c, d));

    /// <summary>The last two numbers of the angular velocities of two bodies.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<float> Ends(nint a, nint b) =>
        Sse.LoadHigh(Sse.LoadLow(Vector128<float>.Zero, (float*)(a + AngularVelocityYOffset)), (float*)(b + AngularVelocityYOffset));

    /// <summary>
    /// The reverse of ReadVelocities: after the transposition, a holds velocity and angular x of
    /// bodies 0 and 4, b those of 1 and 5, and so on.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void WriteVelocities(in Bodies bodies, in WideVector velocity, in WideVector angularVelocity)
    {
        Vector256<float> a = velocity.X, b = velocity.Y, c = velocity.Z, d = angularVelocity.X;
        Transpose(ref a, ref b, ref c, ref d);
        Vector256<float> low = Avx.UnpackLow(angularVelocity.Y, angularVelocity.Z);
        Vector256<float> high = Avx.UnpackHigh(angularVelocity.Y, angularVelocity.Z);
        Write(bodies[0], bodies[1], a.GetLower(), b.GetLower(), low.GetLower());
        Write(bodies[2], bodies[3], c.GetLower(), d.GetLower(), high.GetLower());
        Write(bodies[4], bodies[5], a.GetUpper(), b.GetUpper(), low.GetUpper());
        Write(bodies[6], bodies[7], c.GetUpper(), d.GetUpper(), high.GetUpper());
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Write(nint one, nint other, Vector128<float> ofOne, Vector128<float> ofOther, Vector128<float> ends)
    {
        ofOne.Store((float*)(one + VelocityOffset));
        ofOther.Store((float*)(other + VelocityOffset));
        // Stores just two numbers, y and z; a full vector would overwrite the data that follows
        // the angular velocity.
        Sse.StoreLow((float*)(one + AngularVelocityYOffset), ends);
        Sse.StoreHigh((float*)(other + AngularVelocityYOffset), ends);
    }
}

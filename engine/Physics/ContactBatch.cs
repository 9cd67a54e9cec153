using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Jitter2;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using static Kr.Engine.WideVector;

namespace Kr.Engine;

/// <summary>
/// Eight manifolds that share no moving body, solved side by side. Each lane does the same sums in the same order as the solver does for a
/// single manifold, so the results are the same bit for bit.
/// </summary>
internal unsafe partial struct ContactBatch
{
    /// <summary>The solver's record of a point, of which it keeps a part to itself.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct Record
    {
        [FieldOffset(0)] public ContactData.Contact.Flags Flag;
        [FieldOffset(4)] public float Bias;
        [FieldOffset(60)] public JVector Impulse;
        [FieldOffset(76)] public JVector PlaceA;
        [FieldOffset(88)] public JVector PlaceB;
    }

    /// <summary>One point of each manifold.</summary>
    private struct Point
    {
        public WideVector Normal, Along, Across;      // the normal and two directions of friction
        public WideVector ArmA, ArmB, PlaceA, PlaceB; // from the centres of mass, in the world and in the bodies' spaces
        public WideVector Mass, Impulse;              // along the three directions
        public Vector256<float> Bounce, Bias, Push;   // speeds along the normal: after an impact, wanted, and wanted to end an overlap
    }

    /// <summary>Inverse moments of inertia.</summary>
    private struct Inertia
    {
        public Vector256<float> M11, M12, M13, M22, M23, M33;

        public void Set(int lane, in JSymmetricMatrix m)
        {
            Put(ref M11, lane, m.M11);
            Put(ref M12, lane, m.M12);
            Put(ref M13, lane, m.M13);
            Put(ref M22, lane, m.M22);
            Put(ref M23, lane, m.M23);
            Put(ref M33, lane, m.M33);
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public readonly WideVector Transform(in WideVector v) =>
            new(v.X * M11 + v.Y * M12 + v.Z * M13, v.X * M12 + v.Y * M22 + v.Z * M23, v.X * M13 + v.Y * M23 + v.Z * M33);
    }

    [InlineArray(4)]
    private struct Points { private Point first; }

    [InlineArray(4 * Lanes)]
    private struct Records { private nint first; }

    [InlineArray(Lanes)]
    private struct Bodies { private nint first; }

    private Points points;
    private Records records;                          // four for each lane; those not in use are null
    private Bodies fromA, fromB, toA, toB;            // the bodies, and where their new speeds go
    private Inertia inertiaA, inertiaB;
    private Vector256<float> massA, massB, friction;
    private int depth;                                // most points of a manifold

    /// <summary>Manifolds in the batch.</summary>
    public int Count { get; private set; }

    /// <summary>Empties the batch. Lanes that stay empty, and bodies that no manifold moves, write their speeds to nobody.</summary>
    public void Clear(RigidBodyData* nobody)
    {
        this = default;
        for (int i = 0; i < Lanes; i++) fromA[i] = fromB[i] = toA[i] = toB[i] = (nint)nobody;
    }

    /// <summary>Adds a manifold with those of its points that are in use.</summary>
    public void Add(ref ContactData manifold, uint used)
    {
        int lane = Count++, count = 0;
        fromA[lane] = (nint)Unsafe.AsPointer(ref manifold.Body1.Data);
        fromB[lane] = (nint)Unsafe.AsPointer(ref manifold.Body2.Data);
        if ((manifold.Mode & ContactData.SolveMode.FullBody1) != 0) SetMoved(lane, fromA[lane], ref toA, ref massA, ref inertiaA);
        if ((manifold.Mode & ContactData.SolveMode.FullBody2) != 0) SetMoved(lane, fromB[lane], ref toB, ref massB, ref inertiaB);
        Put(ref friction, lane, manifold.Friction);
        for (int i = 0; i < 4; i++)
        {
            if ((used >> i & 1) == 0) continue;
            ref ContactData.Contact contact = ref Unsafe.Add(ref manifold.Contact0, i);
            records[lane * 4 + count] = (nint)Unsafe.AsPointer(ref contact);
            SetPoint(lane, ref points[count], ref contact);
            count++;
        }
        depth = Math.Max(depth, count);
    }

    private static void SetMoved(int lane, nint body, ref Bodies to, ref Vector256<float> mass, ref Inertia inertia)
    {
        to[lane] = body;
        Put(ref mass, lane, ((RigidBodyData*)body)->InverseMassVector.X);
        inertia.Set(lane, ((RigidBodyData*)body)->InverseInertiaWorld);
    }

    private static void SetPoint(int lane, ref Point point, ref ContactData.Contact contact)
    {
        ref Record record = ref Unsafe.As<ContactData.Contact, Record>(ref contact);
        point.Normal.Set(lane, contact.Normal);
        point.Along.Set(lane, contact.Tangent1);
        point.Across.Set(lane, contact.Tangent2);
        point.ArmA.Set(lane, contact.RelativePosition1);
        point.ArmB.Set(lane, contact.RelativePosition2);
        point.PlaceA.Set(lane, record.PlaceA);
        point.PlaceB.Set(lane, record.PlaceB);
        point.Impulse.Set(lane, record.Impulse);
        if ((record.Flag & ContactData.Contact.Flags.NewContact) != 0) Put(ref point.Bounce, lane, record.Bias);
        record.Flag = 0;
    }

    /// <summary>Hands the impulses to the solver, with which the next step begins.</summary>
    public readonly void Return()
    {
        for (int i = 0; i < 4 * Lanes; i++)
            if (records[i] != 0) ((Record*)records[i])->Impulse = points[i % 4].Impulse.Get(i / 4);
    }
}

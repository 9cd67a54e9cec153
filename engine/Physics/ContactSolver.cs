using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics.X86;
using Jitter2;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Kr.Engine;

/// <summary>
/// Finds the speeds of each substep in place of the physics library: contacts that share no moving body are solved eight at a time. The
/// results are the same bit for bit. Ground that is dug wakes all that lies on it, and the contacts of a heap took most of such a step.
/// </summary>
internal sealed unsafe class ContactSolver
{
    private struct Manifold
    {
        public ContactData* Data;
        public ArbiterKey Key;
        public uint PointsInUse;
    }

    /// <summary>A joint or a wheel with the two bodies that it holds.</summary>
    private struct ActiveConstraint
    {
        public SolverConstraint Constraint;
        public ulong Id;
        public RigidBodyData* A, B;
    }

    private struct Force
    {
        public RigidBodyData* Body;
        public JVector DeltaVelocity, DeltaAngularVelocity; // gained in each substep
    }

    /// <summary>Takes the speeds of bodies that no contact can move.</summary>
    private static readonly RigidBodyData* nobody =
        (RigidBodyData*)System.Runtime.InteropServices.NativeMemory.AllocZeroed((nuint)sizeof(RigidBodyData));

    private readonly World world;
    private readonly int iterations, relaxations;
    private readonly List<Manifold> manifolds = [];
    private readonly List<ActiveConstraint> constraints = [];
    private readonly List<Force> forces = [];
    private ContactBatch[] batches = new ContactBatch[32];
    private int batchCount, substep;
    private int[] batchesBefore = new int[1024];      // by body: its next contact has to come after so many batches

    /// <summary>The library's own calls to joints and wheels come to nothing while this is set.</summary>
    public static bool HasSolved { get; private set; }

    private ContactSolver(World world)
    {
        this.world = world;
        iterations = world.SolverIterations.solver;
        relaxations = world.SolverIterations.relaxation;
    }

    /// <summary>Takes over the substeps of a world with all its settings, if the processor can do eight sums at a time.</summary>
    public static void Attach(World world)
    {
        if (!Avx2.IsSupported) return;
        var solver = new ContactSolver(world);
        world.SolverIterations = (1, 0);              // there is nothing left to solve
        world.PreStep += solver.Begin;
        world.PreSubStep += solver.Solve;
        world.PostSubStep += solver.Relax;
        Task.Run(Rehearse);
    }

    /// <summary>Has the long sums compiled beside the game; it would stutter if they were at the first contact.</summary>
    private static void Rehearse()
    {
        var empty = new ContactBatch[1];
        empty[0].Clear(nobody);
        empty[0].Prepare(new TimeStep(Clock.Step), relaxation: 1);
        empty[0].Iterate(endsOverlap: true);
    }

    private void Begin(TimeStep time)
    {
        substep = 0;
        HasSolved = false;
    }

    private void Solve(TimeStep time)
    {
        if (substep == 0) Collect();
        foreach (ref Force force in CollectionsMarshal.AsSpan(forces))
        {
            force.Body->AngularVelocity += force.DeltaAngularVelocity;
            force.Body->Velocity += force.DeltaVelocity;
        }
        Span<ContactBatch> filled = batches.AsSpan(0, batchCount);
        Span<ActiveConstraint> held = CollectionsMarshal.AsSpan(constraints);
        foreach (ref ContactBatch batch in filled) batch.Prepare(time, world.CcdRelaxationFactor);
        foreach (ref ActiveConstraint active in held) active.Constraint.Prepare(ref *active.A, ref *active.B, time.SubstepDt, time.StepDt);
        for (int i = 0; i < iterations; i++)
        {
            foreach (ref ContactBatch batch in filled) batch.Iterate(endsOverlap: true);
            foreach (ref ActiveConstraint active in held) active.Constraint.Iterate(ref *active.A, ref *active.B);
        }
        HasSolved = true;
    }

    /// <summary>The library has moved the bodies; now they lose the speed that was only to end overlaps.</summary>
    private void Relax(TimeStep time)
    {
        HasSolved = false;
        Span<ContactBatch> filled = batches.AsSpan(0, batchCount);
        for (int i = 0; i < relaxations; i++)
            foreach (ref ContactBatch batch in filled) batch.Iterate(endsOverlap: false);
        if (++substep < time.SubstepCount) return;
        foreach (ref ContactBatch batch in filled) batch.Return();
        foreach (ref Manifold manifold in CollectionsMarshal.AsSpan(manifolds)) manifold.Data->UsageMask = manifold.PointsInUse;
    }

    /// <summary>Takes all that there is to solve in this step away from the library, in the order in which it would solve it.</summary>
    private void Collect()
    {
        CollectForces();
        constraints.Clear();
        foreach (ref SmallConstraintData data in world.RawData.ActiveSmallConstraints)
            constraints.Add(new ActiveConstraint
            {
                Constraint = SolverConstraint.Of(ref data),
                Id = data.ConstraintId,
                A = Address(ref data.Body1.Data),
                B = Address(ref data.Body2.Data),
            });
        constraints.Sort(static (a, b) => a.Id.CompareTo(b.Id));

        manifolds.Clear();
        foreach (ref ContactData data in world.RawData.ActiveContacts)
        {
            if ((data.UsageMask & ContactData.MaskContactAll) == 0) continue;
            manifolds.Add(new Manifold
            {
                Data = (ContactData*)Unsafe.AsPointer(ref data),
                Key = data.Key,
                PointsInUse = data.UsageMask,
            });
            data.UsageMask = 0;
        }
        manifolds.Sort(static (a, b) => Compare(a.Key, b.Key));
        batchCount = 0;
        foreach (ref Manifold manifold in CollectionsMarshal.AsSpan(manifolds)) Enter(ref *manifold.Data, manifold.PointsInUse);
    }

    private static int Compare(in ArbiterKey a, in ArbiterKey b) =>
        a.Key1 != b.Key1 ? a.Key1.CompareTo(b.Key1) : a.Key2.CompareTo(b.Key2);

    private void CollectForces()
    {
        forces.Clear();
        int highest = 0;
        foreach (ref RigidBodyData body in world.RawData.ActiveRigidBodies)
        {
            if (body.MotionType != MotionType.Dynamic) continue;
            highest = Math.Max(highest, body._index);
            forces.Add(new Force
            {
                Body = Address(ref body),
                DeltaVelocity = body.DeltaVelocity,
                DeltaAngularVelocity = body.DeltaAngularVelocity,
            });
            body.DeltaVelocity = default;
            body.DeltaAngularVelocity = default;
        }
        if (highest >= batchesBefore.Length) batchesBefore = new int[highest * 2];
        Array.Clear(batchesBefore, 0, highest + 1);
    }

    private static RigidBodyData* Address(ref RigidBodyData body) => (RigidBodyData*)Unsafe.AsPointer(ref body);

    /// <summary>Puts a manifold into the first batch with room after those that its moving bodies are in already.</summary>
    private void Enter(ref ContactData manifold, uint pointsInUse)
    {
        bool movesA = (manifold.Mode & ContactData.SolveMode.FullBody1) != 0;
        bool movesB = (manifold.Mode & ContactData.SolveMode.FullBody2) != 0;
        int a = manifold.Body1.Data._index, b = manifold.Body2.Data._index;
        int at = Math.Max(movesA ? batchesBefore[a] : 0, movesB ? batchesBefore[b] : 0);
        while (at < batchCount && batches[at].Count == WideVector.Lanes) at++;
        if (at == batchCount)
        {
            if (at == batches.Length) Array.Resize(ref batches, at * 2);
            batches[at].Clear(nobody);
            batchCount++;
        }
        batches[at].Add(ref manifold, pointsInUse);
        if (movesA) batchesBefore[a] = at + 1;
        if (movesB) batchesBefore[b] = at + 1;
    }
}

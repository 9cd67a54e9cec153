using System.Reflection;
using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Dynamics;

namespace Kr.Engine;

// The solver, and how it and the scene keep up with each other: what the game changed is taken over before the solver
// or a query needs it; what the solver moved is written to the transforms after each step, parents before their children.
public static partial class Physics
{
    private static World? world;
    private static RigidBody? standing;
    private static readonly List<Body> bodies = [];
    private static bool areBodiesSorted = true;

    internal static readonly List<PhysicsNode> Changes = [];
    internal static readonly List<Joint> Joints = [];
    internal static readonly List<Wheel> Wheels = [];
    internal static readonly List<WheelStop> WheelStops = [];

    internal static World World => world ?? Start();

    /// <summary>Carries every collider that belongs to no body.</summary>
    internal static RigidBody Standing
    {
        get
        {
            if (world is null) Start();
            return standing!;
        }
    }

    /// <summary>While the solver's poses are written, moved objects were not moved by the game.</summary>
    internal static bool IsShowingPoses { get; private set; }

    /// <summary>
    /// Compiles, on another thread, what the solver does where things touch. It uses instructions that not every processor has and can't be
    /// compiled ahead: the first impact would hold the game up.
    /// </summary>
    public static void Prepare() => Task.Run(static () =>
    {
        const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public
            | BindingFlags.NonPublic;
        foreach (Type type in (Type[])[typeof(ContactData), typeof(ContactData.Contact)])
            foreach (MethodInfo method in type.GetMethods(Own))
                if (!method.ContainsGenericParameters) RuntimeHelpers.PrepareMethod(method.MethodHandle);
    });

    private static World Start()
    {
        var pairs = new PairFilter();
        world = new World
        {
            SubstepCount = 8,
            SolverIterations = (4, 2),
            SolveMode = SolveMode.Deterministic,
            BroadPhaseFilter = pairs,
            NarrowPhaseFilter = pairs,
        };
        world.PreStep += pairs.Begin;
        ContactSolver.Attach(world);
        world.DynamicTree.Filter = PairFilter.HaveDifferentBodies;
        world.ConstraintRemoved += static c => (c as SolverConstraint)?.Release();
        standing = world.CreateRigidBody();
        standing.MotionType = MotionType.Static;
        world.ForceSleepIsland(standing.Island); // otherwise each of its shapes would be looked at in every step
        return world;
    }

    internal static void Add(Body body)
    {
        bodies.Add(body);
        areBodiesSorted = false;
    }

    internal static void Remove(Body body) => bodies.Remove(body);

    internal static void SortBodies() => areBodiesSorted = false;

    /// <summary>Takes over what the game has created, moved or changed.</summary>
    internal static void TakeChanges()
    {
        if (Changes.Count == 0) return;
        for (int i = 0; i < Changes.Count; i++) Changes[i].Renew();
        Changes.Clear();
    }

    internal static void Step()
    {
        if (world is null) return;
        world.Gravity = Gravity;
        TakeChanges();
        for (int i = 0; i < Joints.Count; i++) Joints[i].BeforeStep();
        for (int i = 0; i < Wheels.Count; i++) Wheels[i].BeforeStep();
        SortBodiesByDepth();
        foreach (Body body in bodies) body.BeforeStep();
        world.Step(Clock.Step, multiThread: false);
        VelocityLimiter.LimitDepenetration();
        VelocityLimiter.LimitJerks(bodies);
        HoldBodiesWithoutGround();
        foreach (Body body in bodies) body.AfterStep();
        ShowPoses(1);
        CollisionReports.Deliver();
        TriggerReports.Deliver();
    }

    /// <summary>Before physics steps: game code in their hooks sees the solver's own poses.</summary>
    internal static void ShowSolvedPoses() => ShowPoses(1);

    /// <summary>After the frame's steps: interpolated bodies are shown part of the way through the last step.</summary>
    internal static void ShowPosesBetween(float share) => ShowPoses(share);

    private static void ShowPoses(float share)
    {
        if (world is null) return;
        TakeChanges();
        SortBodiesByDepth();
        IsShowingPoses = true;
        try { foreach (Body body in bodies) body.ShowPose(share); }
        finally { IsShowingPoses = false; }
    }

    private static void SortBodiesByDepth()
    {
        if (areBodiesSorted) return;
        areBodiesSorted = true;
        bodies.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.Order.CompareTo(b.Order));
    }

    /// <summary>Forgets everything, as at the start of the program.</summary>
    internal static void Reset()
    {
        CollisionReports.Reset();
        TriggerReports.Reset();
        VelocityLimiter.Reset();
        held.Clear();
        LacksGround = null;
        bodies.Clear();
        Changes.Clear();
        Joints.Clear();
        Wheels.Clear();
        WheelStops.Clear();
        world?.Dispose();
        world = null;
        RestoreSettings();
    }
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Jitter2;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.Unmanaged;

namespace Kr.Engine;

/// <summary>
/// A constraint whose solver code lives in an ordinary C# object. The solver keeps constraint data in unmanaged memory and calls
/// static functions; this base stores one slot number there and forwards the two calls, so that a joint can keep as much state as it likes.
/// </summary>
internal abstract unsafe class SolverConstraint : Constraint
{
    [StructLayout(LayoutKind.Sequential)]
    private struct Header // same start as the solver's own constraint data
    {
        public int Internal;
        public uint DispatchId;
        public ulong ConstraintId;
        public JHandle<RigidBodyData> Body1, Body2;
        public int Slot;
    }

    private static readonly uint dispatch = RegisterSmallConstraint(&Prepare, &Iterate);
    private static readonly Stack<int> freeSlots = new();
    private static SolverConstraint?[] live = new SolverConstraint?[256];
    private static int used;

    private int slot;

    public sealed override bool IsSmallConstraint => true;

    protected sealed override void Create()
    {
        DispatchId = dispatch;
        slot = freeSlots.TryPop(out int free) ? free : used++;
        if (slot == live.Length) Array.Resize(ref live, live.Length * 2);
        live[slot] = this;
        JHandle<ConstraintData>.AsHandle<Header>(Handle).Data.Slot = slot;
    }

    /// <summary>Called once the solver has dropped the constraint.</summary>
    public void Release()
    {
        live[slot] = null;
        freeSlots.Push(slot);
    }

    public static SolverConstraint Of(ref SmallConstraintData data) => live[Unsafe.As<SmallConstraintData, Header>(ref data).Slot]!;

    private static void Prepare(ref SmallConstraintData data, in TimeStep time)
    {
        if (!ContactSolver.HasSolved) Of(ref data).Prepare(ref data.Body1.Data, ref data.Body2.Data, time.SubstepDt, time.StepDt);
    }

    private static void Iterate(ref SmallConstraintData data, in TimeStep time)
    {
        if (!ContactSolver.HasSolved) Of(ref data).Iterate(ref data.Body1.Data, ref data.Body2.Data);
    }

    /// <summary>Once per substep of length h: rebuild the rows and apply last substep's impulses again.</summary>
    public abstract void Prepare(ref RigidBodyData a, ref RigidBodyData b, float h, float step);

    /// <summary>Once per solver iteration: correct the velocities of both bodies.</summary>
    public abstract void Iterate(ref RigidBodyData a, ref RigidBodyData b);
}

using System.Collections;

namespace Kr.Engine;

/// <summary>A method that runs over several frames. Handle for stopping it or waiting for it.</summary>
public sealed class Routine
{
    private readonly Component host;
    private readonly Stack<IEnumerator> callers = []; // those that wait for the method they yielded
    private IEnumerator steps;
    private object? awaited;
    private int frameOfYield, walkOfYield;
    private List<Routine>? waiters;
    private bool isStepping;

    internal Routine(Component host, IEnumerator steps) => (this.host, this.steps) = (host, steps);

    /// <summary>The routine ran to its end, or threw, or could not start.</summary>
    public bool IsDone { get; internal set; }

    public bool IsStopped { get; private set; }

    /// <summary>One of its methods threw. That is logged, and those that waited for the method go on.</summary>
    public bool HasFailed { get; private set; }

    public bool IsRunning => !IsDone && !IsStopped;

    /// <summary>Whoever waits for a stopped routine waits for ever. One that stops itself finishes its current step.</summary>
    public void Stop()
    {
        if (!IsRunning) return;
        host.Forget(this);
        StopWithoutForgetting();
    }

    internal void StopWithoutForgetting()
    {
        IsStopped = true;
        if (!isStepping) Close();
    }

    internal bool IsDueInFrame
    {
        get
        {
            if (frameOfYield == Clock.Frame) return false;
            if (awaited is null) return true;
            if (awaited is not IWait wait) return false;
            try { return wait.IsOver; }
            catch (Exception e)
            {
                Log.Exception(e, host);
                return true;
            }
        }
    }

    internal bool AwaitsEndOfFrame => Awaits(Wait.EndOfFrame);

    internal bool AwaitsPhysicsStep => Awaits(Wait.PhysicsStep);

    private bool Awaits(object moment) => ReferenceEquals(awaited, moment) && walkOfYield != Routines.WalkNumber;

    /// <summary>Runs on to the next wait.</summary>
    internal void Step()
    {
        awaited = null;
        frameOfYield = Clock.Frame;
        walkOfYield = Routines.WalkNumber;
        isStepping = true;
        bool goesOn = Move(out object? yielded);
        isStepping = false;
        if (IsStopped) Close();
        else if (goesOn) Await(yielded);
        else Finish();
    }

    /// <summary>Also enters the methods that are yielded, and returns to their callers. False at the end of all.</summary>
    private bool Move(out object? yielded)
    {
        for (bool hasJustEntered = false; ;)
        {
            yielded = null;
            bool goesOn = false;
            try
            {
                goesOn = steps.MoveNext();
                if (goesOn) yielded = steps.Current;
            }
            catch (Exception e)
            {
                Log.Exception(e, host);
                HasFailed = true;
            }

            if (IsStopped) return false;
            if (goesOn && yielded is not IEnumerator) return true;
            if (goesOn)
            {
                callers.Push(steps);
                steps = (IEnumerator)yielded!;
            }
            else if (!callers.TryPop(out IEnumerator? caller)) return false;
            else
            {
                steps = caller;
                if (hasJustEntered) return true; // it had nothing to wait for, but a yield always lets a frame pass
            }
            hasJustEntered = goesOn;
        }
    }

    private void Await(object? yielded)
    {
        if (yielded is Routine { IsDone: false } other) (other.waiters ??= []).Add(this);
        else if (yielded is not IWait && !ReferenceEquals(yielded, Wait.EndOfFrame) && !ReferenceEquals(yielded, Wait.PhysicsStep))
            yielded = null;
        awaited = yielded;
    }

    private void Finish()
    {
        IsDone = true;
        host.Forget(this);
        if (waiters is null) return;
        foreach (Routine waiter in waiters) if (waiter.IsRunning) waiter.Step();
    }

    /// <summary>Runs the finally blocks of the methods that it was in.</summary>
    private void Close()
    {
        do
        {
            try { (steps as IDisposable)?.Dispose(); }
            catch (Exception e) { Log.Exception(e, host); }
        }
        while (callers.TryPop(out steps!));
    }
}

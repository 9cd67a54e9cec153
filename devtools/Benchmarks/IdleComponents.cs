using System.Collections;
using Kr.Engine;

namespace Groundwork.Benchmarks;

/// <summary>What the scene layer costs in a frame with 5,000 components that have nothing to do, some with a waiting routine.</summary>
internal sealed class IdleComponents : Benchmark
{
    public override string Name => "scene";

    public override void SetUp()
    {
        var root = new SceneObject("Idle");
        for (int i = 0; i < 5000; i++)
        {
            var idle = new SceneObject("Idle", root).Add<Idle>();
            if (i % 10 == 0) idle.StartRoutine(idle.WaitLong());
        }
        new SceneObject("Manager").Add<Manager>();
    }

    protected override void Run() => Frame(1f / 60);

    private sealed class Idle : Component
    {
        public IEnumerator WaitLong() { while (true) yield return Wait.Seconds(1000); }
    }

    private sealed class Manager : Component, IFrameHook, ILateFrameHook, IPhysicsStepHook
    {
        public void OnFrame() { }

        public void OnLateFrame() { }

        public void OnPhysicsStep() { }
    }
}

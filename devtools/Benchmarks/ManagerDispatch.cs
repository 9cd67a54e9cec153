/*
 * Registers 2,000 empty components with one manager and then calls that manager's OnFrame
 * directly, so the rest of the game loop stays out of the figure.
 */
using System.Collections;
using Kr;
using Kr.Engine;

namespace Groundwork.Benchmarks;

/// <summary>What a manager needs to call 2,000 components with nothing to do.</summary>
internal sealed class ManagerDispatch : Benchmark
{
    private IFrameHook manager = null!;

    public override string Name => "manager";

    public override void SetUp()
    {
        // The manager must exist before the parts, which register with Manager.Instance.
        manager = new SceneObject("Manager").Add<Manager>();
        for (int i = 0; i < 2000; i++) new SceneObject("Part").Add<Part>().RegisterForUpdate(Manager.Instance);
        // Gives Init, which yields once, frames to finish in.
        GameLoop.Run(seconds: 0.2f);
    }

    protected override void Run() => manager.OnFrame();

    private sealed class Manager : KrManager<Manager>
    {
        public override IEnumerator Init() { yield return null; }
    }

    private sealed class Part : KrBehaviour;
}

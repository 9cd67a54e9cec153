using Kr.Engine;

namespace Groundwork.Benchmarks;

/// <summary>A whole frame with its physics step while ground is dug, heaped and slides.</summary>
internal sealed class DiggingFrame : GroundCell
{
    public override string Name => "digging";

    protected override void Run()
    {
        Bite();
        GameLoop.Frame(Clock.Step);
        GameLoop.EndFrame();
    }
}

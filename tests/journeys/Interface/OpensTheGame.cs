using Kr.Engine;

namespace Journeys;

/// <summary>The game starts, its clock runs, and after the loading page it shows its first menu.</summary>
public sealed class OpensTheGame : Journey
{
    protected override void Play()
    {
        Pass(1);
        CheckNear(1, (float)Clock.UnscaledNow, 0.001f, "the game's clock");
        AwaitCompanies();
        Picture("start");
        Check(File.Exists(Path.Combine(Harness.OutFolder, "OpensTheGame-start.png")), "the picture was saved");
    }
}

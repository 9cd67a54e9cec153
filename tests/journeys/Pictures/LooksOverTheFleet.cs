using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Small pictures of every machine from four sides, for a look at all of them at once. "montage" makes a sheet of them: montage
/// out/LooksOverTheFleet-* -tile 8x -geometry 480x300+2+2 fleet.jpg
/// </summary>
public sealed class LooksOverTheFleet : ModelJourney
{
    public override (int Width, int Height) WindowSize => (640, 400);

    protected override void Play()
    {
        SetTheScene(sun: 30);
        foreach (string name in AllModels.Machines)
        {
            SceneObject machine = Models.Create(name)!;
            for (int side = 0; side < 4; side++) ShowAround($"{name} {side}", machine, yaw: 40 + 90 * side, tilt: 16);
            machine.Destroy();
        }
    }
}

using Kr.Content;
using Kr.Content.Modelling;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// Pictures of one machine's model from all sides, for whoever draws it: "./journeys TurnsAModel/Kobbin_E05_CompactExcavator".
/// </summary>
public sealed class TurnsAModel : ModelJourney
{
    private static readonly (string Name, float Yaw, float Tilt)[] sides =
        [("front left", -38, 14), ("front right", 38, 14), ("rear right", 142, 14), ("rear left", -142, 14), ("left", -90, 4),
            ("above", 30, 62)];

    public override IEnumerable<string> Cases => AllModels.Machines;

    public override (int Width, int Height) WindowSize => (960, 600);

    protected override void Play()
    {
        SetTheScene(sun: 30);
        SceneObject machine = Models.Create(Case)!;
        foreach (var (name, yaw, tilt) in sides) ShowAround(name, machine, yaw, tilt);
    }
}

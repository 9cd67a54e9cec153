using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;

namespace Journeys;

/// <summary>Whoever cuts across the fields round his own yard is led round its fence, to the gate.</summary>
public sealed class ComesHomeOverTheFields : ArrowJourney
{
    private const string Home = "HomebaseEVO1";

    /// <summary>Metres to the right of the gate and inwards from the street: some right at the fence, some in the open.</summary>
    private static readonly (float Right, float Deep)[] fields =
        [(0, 76), (30, 76), (-30, 90), (40, 110), (0, 130), (56, 40), (75, 60), (110, 30), (-56, 40), (-70, 85)];

    public override bool IsLong => true;

    protected override void Play()
    {
        GetReady();
        Parcel home = World[Home];
        foreach (var (right, deep) in fields)
        {
            Vector2 at = home.At(right, deep), toYard = home.Area.Middle - at;
            Vector3 place = World.Ground.On(at) + new Vector3(0, 0.3f, 0);
            Follow($"{right} {deep}", new(place, Turn.Look(Vector2.Normalize(toYard).At(0))), home);
        }
        CheckAll();
    }
}

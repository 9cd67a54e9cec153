using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.VisualFx;

namespace Journeys;

/// <summary>For slow GPUs a camera of its own draws what lies beyond the near tiles. The player must not notice.</summary>
public sealed class DrawsTheDistance : WorldViews
{
    protected override void Play()
    {
        LoadWorld();
        Camera camera = Camera.Main!;
        camera.Far = 12_000;
        camera.Transform.Position = new(-560, 60, -640);
        camera.Transform.LookAt(new(-290, 10, -360));
        LoadRound(camera.Transform.Position);
        Steps(10);
        Shot whole = Picture("one camera");

        KrDrawDistance distance = KrVisualFxSystem.Instance.drawDistance!;
        distance.Enabled = true;
        Steps(3);
        Shot parted = Picture("two cameras");
        Check(distance.Picture, "the distance has a picture of its own");
        float difference = whole.Changed(parted, whole.Part(0, 0, 1, 1));
        Check(difference < 0.15f, $"both look alike; {difference:0%} differ");

        distance.Enabled = false;
        Steps(2);
        Check(camera.Far > 1000 && !camera.Backdrop, "the camera sees all by itself again");
    }
}

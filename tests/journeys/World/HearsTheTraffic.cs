using System.Numerics;
using Kr;
using Kr.Content.Sounds;
using Kr.Content.World;
using Kr.Engine;
using Kr.TrafficSystem;

namespace Journeys;

/// <summary>Half a minute at a crossing of the city, in out/HearsTheTraffic.wav: only cars are heard, and birds that take off.</summary>
public sealed class HearsTheTraffic : Journey
{
    private static readonly Vector2 crossing = new(-537.5f, 720);

    public override bool IsLong => true;

    protected override bool IsSeen => false;

    protected override bool IsInOpenWorld => true;

    protected override void Begin()
    {
        AllSounds.Register();
        StreetLife.Build(typeof(Kr.Sound.KrSoundManager));
    }

    protected override void Play()
    {
        AwaitManagers();
        Camera.Main!.Transform.Position = Layout.Shared.Ground.On(crossing) + new Vector3(5, 2, 0);
        Steps(3);
        StreetLife.Start(KrEVOStage.EVO3);
        Pass(30);
        using var sound = new SoundRecording();
        Pass(30);
        sound.SaveWave(Path.Combine(Harness.OutFolder, "HearsTheTraffic.wav"));
        Console.WriteLine($"level {sound.Level:0.0} dB, peak {sound.Peak:0.0} dB, {KrTrafficSystemManager.Instance.Vehicles.Count} cars");
        Check(sound.Level > -60, "cars are heard");
        Check(sound.Peak < -3, "nothing comes near the loudspeakers' limit");
    }
}

using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>A new company's first mission, played with the player's own controls.</summary>
public sealed class DigsTheWalnutHole : Journey
{
    protected override bool IsInOpenWorld => true;

    private static KrMission Mission => KrMissionManager.CurrentMission!;

    protected override void Play()
    {
        if (Environment.GetEnvironmentVariable("TELL") is not null) Log.Received += static entry => Console.WriteLine(entry.Text);
        TakeTheSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        Until(() => KrMissionManager.IsMissionActive, "the first mission begins by itself", 60);
        for (int i = 0; i < 7; i++)
        {
            Picture($"1 flight {i}");
            Pass(1);
        }
        Pass(2);
        Picture("2 Hedda");
    }
}

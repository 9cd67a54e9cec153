using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>The player's machine is heard, and the day passes over it.</summary>
public sealed class WorksThroughTheDay : Journey
{
    protected override void Play()
    {
        AllowError("No CameraTarget setup"); // until the machines have their views
        using var sound = new SoundRecording();
        Await(() => KrAdministration.GameStarted, "the game has started");
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Until(() => machine.IsStarted, "the engine runs");
        int before = sound.Samples.Length;
        Pass(1);
        double sum = 0;
        foreach (float sample in sound.Samples[before..]) sum += sample * sample;
        float level = (float)(10 * Math.Log10(sum / (sound.Samples.Length - before) + 1e-12));
        Console.WriteLine($"idling {level:0.0} dB");
        Check(level > -50, $"the engine is heard ({level:0} dB)");
        Picture("morning");
    }
}

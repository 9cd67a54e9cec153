/*
 * Records an excavator from its start to its horn and judges the loudness in decibels. Listen
 * measures only the stretch that it waits through, once while idling and once while the boom
 * moves, whereas the peak covers the whole recording. The recording begins before the machine is
 * spawned, so the engine's start is in the file too.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Content.Sounds;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Sound;

namespace Journeys;

/// <summary>An excavator starts, idles, drives and works: its sound goes to out/MachineIsHeard.wav.</summary>
public sealed class MachineIsHeard : Journey
{
    private const float Ground = 10;

    protected override bool IsSeen => false;

    protected override void Begin()
    {
        OpenGround ground = new(-1, 2, static (_, _) => Ground);
        AllSounds.Register();
        BuildManagers(typeof(KrSoundManager), typeof(KrLocationManager));
        ground.Look(new(9, Ground + 5, 12), new(0, Ground + 2, 0));
    }

    protected override void Play()
    {
        using var recording = new SoundRecording();
        Until(() => KrManagerBase.AllManagersInitialized, "the managers are ready");
        KrMachine machine = Spawn(KrMachine.MachineID.Ostrin_E49_Excavator, new(0, Ground, 0));
        KrMachineManager.Instance.machineHandler.currentMachine = machine;
        machine.ActivateMachine();
        Until(() => machine.IsStarted, "the engine runs", 5);
        float idle = Listen(2);
        Check(machine.SetNextMachineState(), "it begins to work");
        KrMovementComponent boom = machine.Object.GetAllInChildren<KrMovementComponent>().Single(static part => part.Name == "Boom");
        // The boom is still on its way when Listen begins, so the second measurement contains the
        // sound of work.
        boom.MoveToState(0.9f);
        float working = Listen(2);
        boom.MoveToState(0.2f);
        Pass(2);
        machine.Honk();
        Pass(1);
        // Written before the checks, so the sound can be listened to whatever they find.
        recording.SaveWave(Path.Combine(Harness.OutFolder, "MachineIsHeard.wav"));
        Console.WriteLine($"idle {idle:0.0} dB, working {working:0.0} dB, peak {recording.Peak:0.0} dB");
        Check(idle is > -50 and < -20, $"the idling engine is heard, yet not loud ({idle} dB)");
        Check(working > idle + 1, $"work is louder than idling ({working} dB)");
        Check(recording.Peak < -3, $"nothing comes near the loudspeakers' limit ({recording.Peak} dB)");

        float Listen(float seconds)
        {
            // Samples up to here belong to earlier steps and are left out.
            int from = recording.Samples.Length;
            Pass(seconds);
            double sum = 0;
            foreach (float sample in recording.Samples[from..]) sum += sample * sample;
            // The mean square in decibels: a steady 0.1 gives 0.01, hence -20 dB. The tiny addend
            // keeps the logarithm finite, so pure silence gives -120 dB.
            return (float)(10 * Math.Log10(sum / (recording.Samples.Length - from) + 1e-12));
        }
    }
}

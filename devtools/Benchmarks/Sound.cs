using Kr.Content.Sounds;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Sound;

namespace Groundwork.Benchmarks;

/// <summary>
/// What the sound of a driving truck and of the world around costs in a frame of the game. The mixing itself has a thread of its own.
/// </summary>
internal sealed class Sound : Effects
{
    private KrMachineComponent[] parts = [];
    private KrSoundManager manager = null!;

    public override string Name => "sound";

    public override void SetUp()
    {
        AllSounds.Register();
        _ = new SoundRecording(); // a device that every computer has
        manager = new SceneObject("Sound").Add<KrSoundManager>();
        base.SetUp();
        parts = [.. Truck.machineComponents.Where(static part => part is KrVehicleAudio or KrComponentSound)];
    }

    protected override void Run()
    {
        foreach (KrMachineComponent part in parts)
        {
            part.FixedUpdateComponent();
            part.UpdateComponent();
        }
        ((IFrameHook)manager).OnFrame();
        SoundMixer.Frame();
    }
}

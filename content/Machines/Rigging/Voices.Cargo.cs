using Kr.Sound;

namespace Kr.Content.Machines;

// Ropes, hooks, straps and clamps.
internal static partial class Voices
{
    /// <summary>Adds what is heard of a winch: its drum turns, and the engine drives it.</summary>
    private static void AddWinding(this KrHookMovementComponent winch, KrEngineComponentSound engineLoad)
    {
        float share = 1 / winch.extensionsSpeed;
        winch.soundData.sounds.Add(WhileMoved(AddWork(winch.Object, winch.machineState, 0.9f, Clip("winch")), share));
        winch.soundData.sounds.Add(WhileMoved(engineLoad, share));
    }

    /// <summary>Adds what is heard when a hook takes a load and lets it go.</summary>
    public static void AddGripping(this KrHookComponent hook) =>
        hook.soundData.AddLatch(AddStrike(hook.Object, KrMachineState.Always, "shackle", "shackle"), taken: 0.8f, released: 0.5f);

    /// <summary>Adds the ratchets with which cargo is strapped down, and the straps that come off.</summary>
    public static void AddStraps(this KrCargoAreaMobile deck)
    {
        deck.soundData.sounds.Add(Once(SoundEvent.On, AddStrike(deck.Object, KrMachineState.Always, "ratchet", "ratchet"), 0.8f));
        deck.soundData.sounds.Add(Once(SoundEvent.Off, AddStrike(deck.Object, KrMachineState.Always, "strap", "strap"), 0.8f));
    }

    /// <summary>Adds the clamp that holds a hose or lets it hang.</summary>
    public static void AddClamp(this KrHingeLockComponent hinge) =>
        hinge.soundData.AddLatch(AddStrike(hinge.Object, KrMachineState.Always, "shackle", "shackle"), taken: 0.6f, released: 0.4f);

    /// <summary>Adds what is heard when the kingpin falls into its lock, and when it is let go.</summary>
    public static void AddLock(this KrMachineCouplingActive plate)
    {
        KrComponentSound strike = AddStrike(plate.Object, KrMachineState.Always, "impact_medium", "impact_hard");
        plate.soundData.AddLatch(strike, taken: 0.8f, released: 0.4f);
    }

    private static void AddLatch(this KrComponentSoundDataHodler part, KrComponentSound strike, float taken, float released)
    {
        part.sounds.Add(Once(SoundEvent.On, strike, taken));
        part.sounds.Add(Once(SoundEvent.Off, strike, released));
    }
}

using Kr.Sound;
using static Kr.Sound.KrComponentSoundDataHodler;

namespace Kr.Content.Machines;

// Concrete that lands, and drums that turn.
internal static partial class Voices
{
    /// <summary>Adds what is heard of concrete where it lands.</summary>
    public static void AddConcrete(this KrConcretePouringComponent outlet)
    {
        KrMultisampledComponentSound pour = AddWork(outlet.Object, outlet.machineState, 0.9f, Clip("pour_concrete"));
        pour.usePosition = true;
        outlet.soundData.sounds.Add(WhileAtWork(pour));
    }

    /// <summary>Adds the rumble of a drum, louder the faster it turns.</summary>
    /// <param name="fastest">Degrees per second.</param>
    public static void AddDrum(this KrRotaryComponent drum, float fastest)
    {
        KrMultisampledComponentSound rumble = AddWork(drum.Object, Working, 0.35f, Clip("drag_soft"));
        rumble.minVolume = 0;
        drum.soundData.sounds.Add(new ComponentSoundConfiguration
        {
            output = OutputValue.Velocity,
            outputMultiplier = 1 / fastest,
            sound = rumble,
        });
    }
}

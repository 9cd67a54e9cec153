using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>The keys that move the parts of machines.</summary>
internal static class PartKeys
{
    private static readonly KrKeyboardInputBehaviour keyboard = new();

    /// <summary>The key towards state 1 and the one back; null for a part that no key moves.</summary>
    public static (KeyCode More, KeyCode Less)? Of(KrMovementComponent part)
    {
        if (!keyboard.InputConfigurations.ContainsKey(part.inputAxis)) return null;
        KrKeyboardInputBehaviour.KeyboardConfiguration keys = keyboard.InputConfigurations[part.inputAxis];
        return part.flipInput ? (keys.negative, keys.positive) : (keys.positive, keys.negative);
    }
}

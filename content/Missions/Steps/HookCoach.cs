using System.Numerics;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>Helps with an empty hook, whichever crane it belongs to.</summary>
internal static class HookCoach
{
    /// <summary>Metres to the side within which a hook finds the piece below it.</summary>
    private const float ASIDE = 0.7f;

    /// <summary>The hook hangs over a piece, too high to take it.</summary>
    public static KrMissionHint LettingDown => new(KrText.Crane_hookDown, static _ => IsTooHigh) { Control = InputElement.Slider_Vertical };

    private static bool IsTooHigh
    {
        get
        {
            KrHookComponent? hook = When.PlayersPart<KrHookComponent>();
            if (!hook || hook.HasConnectedCargo || hook.HasMarked) return false;
            Vector3 tip = hook.Transform.ToWorldPoint(hook.ropeOffset);
            KrCargoObject? piece = KrCargoManager.Instance.NearestCargoToPosition(tip)?.obj;
            if (!piece) return false;
            Vector3 mark = piece.Transform.ToWorldPoint(piece.triggerOffset);
            return tip.Y > mark.Y && KrUtil.Distance2d(tip, mark) < ASIDE;
        }
    }
}

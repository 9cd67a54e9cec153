using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>Helps with an empty hook, whichever crane it belongs to.</summary>
internal static class HookCoach
{
    /// <summary>Metres to the side within which a hook finds the piece below it.</summary>
    private const float ASIDE = 0.7f;

    /// <summary>The hook hangs over a piece, too high to take it.</summary>
    /// <param name="unloads">Pieces on the truck are meant, too. Otherwise they have arrived there.</param>
    public static KrMissionHint LettingDown(Func<KrMissionCondition, bool> unloads) =>
        new(KrText.Crane_hookDown, task => IsTooHigh(unloads(task))) { Control = InputElement.Slider_Vertical };

    private static bool IsTooHigh(bool unloads)
    {
        KrHookComponent? hook = When.PlayersPart<KrHookComponent>();
        if (!hook || hook.HasConnectedCargo || hook.HasMarked) return false;
        Vector3 tip = hook.Transform.ToWorldPoint(hook.ropeOffset);
        KrCargoManager.CargoRef? nearest = FindNearest(tip);
        if (nearest is null || nearest.IsLoaded && !unloads) return false;
        Vector3 mark = nearest.IndicatorPosition;
        return tip.Y > mark.Y && KrUtil.Distance2d(tip, mark) < ASIDE;
    }

    /// <summary>Where the player's hook takes the piece that is nearest to it, and not yet in its place.</summary>
    public static Vector3? NextMark(IEnumerable<KrCargoManager.CargoRef> pieces)
    {
        KrHookComponent? hook = When.PlayersPart<KrHookComponent>();
        if (!hook) return null;
        Vector3 tip = hook!.Transform.ToWorldPoint(hook.ropeOffset);
        return pieces.Where(IsLoose).MinBy(piece => KrUtil.Distance2d(piece.IndicatorPosition, tip))?.IndicatorPosition;
    }

    /// <summary>The piece nearest to a hook that it can take, whether it stands free or on a truck.</summary>
    public static KrCargoManager.CargoRef? FindNearest(Vector3 tip) => KrCargoManager.Instance.CargoObjects.Values
        .Where(static piece => !piece.IsHooked && IsLoose(piece)).MinBy(piece => Vector3.DistanceSquared(piece.Position, tip));

    /// <summary>It stands in the scene, and isn't in its place for good.</summary>
    public static bool IsLoose(KrCargoManager.CargoRef piece) =>
        piece.obj && piece.obj!.initState != KrCargoObject.CargoState.IsForceStatic;
}

/*
 * Picks an entry of the machine's ring menu by keys alone. Choose opens the menu, finds the entry
 * in the current machine's items, holds the steering keys that point at its place on the ring, and
 * confirms with Return. Its local helpers pass frames through step, and a menu that doesn't open
 * or close in time, or lacks the entry, ends in a JourneyException.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Journeys;

/// <summary>Chooses from the ring of buttons round the driven machine, by its key and those that steer.</summary>
internal static class RingMenu
{
    /// <summary>Frames after which the ring should have opened or closed.</summary>
    private const int Patience = 240;

    public static void Choose(KrUIContextMenu.ContextMenuFunction function, Action step) =>
        Choose(item => item.Function == function, function.ToString(), step);

    /// <param name="what">Names the entry when the ring lacks it.</param>
    public static void Choose(Predicate<Item> isMeant, string what, Action step)
    {
        Tap(KrInputManager.KeyMachineMenu);
        Await(KrUIWindowController.IsContextMenuOpen, "the machine's menu is open");
        Wait(18);
        IReadOnlyList<Item> items = KrMachineManager.CurrentMachine!.ContextMenu!.ContextItems;
        Item entry = items.FirstOrDefault(item => isMeant(item))
            ?? throw new JourneyException($"the menu has no {what}, only {string.Join(", ", items.Select(static item => item.Function))}");
        // Entries lie 45 degrees apart, clockwise from the top: index 1 gives 0.71 and 0.71, so D
        // and W; index 2 gives 1 and about 0, so D alone.
        var (right, up) = MathF.SinCos(entry.itemIndex * MathF.PI / 4);
        KeyCode[] keys = [.. Key(right, KeyCode.D, KeyCode.A), .. Key(up, KeyCode.W, KeyCode.S)];
        foreach (KeyCode key in keys) Buttons.Press(key);
        Wait(6);
        foreach (KeyCode key in keys) Buttons.Release(key);
        Tap(KeyCode.Return);
        Await(static () => !KrUIWindowController.IsContextMenuOpen(), "the menu has closed");
        Wait(18);

        // The threshold drops the tiny remainder that a sine or cosine leaves where it should be
        // zero.
        static KeyCode[] Key(float way, KeyCode more, KeyCode less) => way > 0.3f ? [more] : way < -0.3f ? [less] : [];

        void Tap(KeyCode key)
        {
            Buttons.Press(key);
            Wait(3);
            Buttons.Release(key);
            step();
        }

        void Wait(int frames)
        {
            for (; frames > 0; frames--) step();
        }

        void Await(Func<bool> isSo, string state)
        {
            for (int i = 0; !isSo(); i++, step())
                if (i > Patience) throw new JourneyException($"waited in vain: {state}");
        }
    }
}

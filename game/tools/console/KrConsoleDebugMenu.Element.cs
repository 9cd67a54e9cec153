/*
 * Models one entry of the debug menu as a node in a tree, where Execute runs its action and then
 * closes the menu, opens its sublist or makes the entry flash.
 */
namespace Kr;

public sealed partial class KrConsoleDebugMenu
{
    /// <summary>A command, a list of commands, or both.</summary>
    public sealed class KrConsoleDebugMenuElement(
        string name, KrConsoleDebugMenuElement? parent, Action<KrConsoleDebugMenuElement, object?>? action, bool closeDebugMenu)
    {
        /// <summary>Seconds for which a command that was run stands out.</summary>
        private const double FlashDuration = 1.2;

        public readonly KrConsoleDebugMenuElement? parent = parent;
        public readonly List<KrConsoleDebugMenuElement> elements = [];

        /// <summary>Stands behind the name.</summary>
        public string statusMessage = "";

        private double flashEnd;

        public string Label => $"{name} {statusMessage}{(elements.Count > 0 ? " →" : "")}";

        /// <summary>
        /// A command run at 10.0 stands out until just before 11.2, on the unscaled clock.
        /// </summary>
        internal bool IsFlashing => Clock.UnscaledNow < flashEnd;

        public KrConsoleDebugMenuElement AddElement(string name, Action<KrConsoleDebugMenuElement, object?>? action, bool closeDebugMenu)
        {
            var element = new KrConsoleDebugMenuElement(name, this, action, closeDebugMenu);
            elements.Add(element);
            return element;
        }

        public KrConsoleDebugMenuElement AddElement(string name, bool closeDebugMenu = false) => AddElement(name, null, closeDebugMenu);

        public void Execute()
        {
            // Runs before the sublist is looked at, so an action may fill elements and have them
            // opened by the same press.
            action?.Invoke(this, null);
            // Closing takes precedence: an entry with closeDebugMenu set doesn't open its sublist.
            if (closeDebugMenu) Instance!.Toggle();
            else if (elements.Count > 0) SetElements(this, elements);
            else flashEnd = Clock.UnscaledNow + FlashDuration;
        }
    }
}

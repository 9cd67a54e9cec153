using Kr.Localization;

namespace Kr.UI;

public partial class KrUIContextMenu
{
    /// <summary>An entry of a context menu. The object that offers it creates it once and updates it each time the menu opens.</summary>
    public sealed class KrUIContextMenuItem(Action callback, Func<string>? getTooltip, ContextMenuFunction function)
    {
        private IKrContextMenu? contextMenu;

        public Action callback = callback;
        public string tooltip = "Tooltip";
        public KrSprite spriteName = KrSprite.x50_Icons_Settings;

        /// <summary>
        /// The entry's place on the ring, from 0 at the top clockwise to 7. Where two entries share a place, the later one is shown.
        /// </summary>
        public int itemIndex;

        /// <summary>The place that it has when no other entry needs that. None for those that always have the same.</summary>
        internal int? preferredIndex;
        public bool itemEnabled = true;

        /// <summary>Why the entry can't be chosen now.</summary>
        private KrText obstacle;
        public ContextMenuType contextMenuType;
        public ContextMenuFunction function = function;

        /// <summary>When set, these callbacks replace the fixed tooltip and function.</summary>
        public Func<string>? getTooltip = getTooltip;
        public Func<ContextMenuFunction>? getFunction;

        public string ToolTip => getTooltip?.Invoke() ?? tooltip;

        /// <summary>What the ring tells of the entry: its name, and below it what stands in the way.</summary>
        internal string Description => itemEnabled || obstacle == KrText.Undefined ? ToolTip : $"{ToolTip}\n{obstacle.Translate()}";

        internal void Enable(bool isEnabled, KrText obstacle)
        {
            itemEnabled = isEnabled;
            this.obstacle = obstacle;
        }

        public ContextMenuFunction Function => getFunction?.Invoke() ?? function;

        /// <summary>The object that offers it.</summary>
        public IKrContextMenu? ContextMenu
        {
            get => contextMenu;
            set
            {
                contextMenu = value;
                if (value.IsAlive()) contextMenuType = value.MenuType;
            }
        }
    }
}

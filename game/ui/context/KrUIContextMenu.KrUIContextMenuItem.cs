namespace Kr.UI;

public partial class KrUIContextMenu
{
    /// <summary>One thing that an object offers. Its object makes it once and changes it as things stand.</summary>
    public sealed class KrUIContextMenuItem(Action callback, Func<string>? getTooltip, ContextMenuFunction function)
    {
        private IKrContextMenu? contextMenu;

        public Action callback = callback;
        public string tooltip = "Tooltip";
        public KrSprite spriteName = KrSprite.x50_Icons_Settings;

        /// <summary>Its place on the ring, 0 at the top to 7. Of two in one place the later one is shown.</summary>
        public int itemIndex;
        public bool itemEnabled = true;
        public ContextMenuType contextMenuType;
        public ContextMenuFunction function = function;

        /// <summary>These two win over the fixed values.</summary>
        public Func<string>? getTooltip = getTooltip;
        public Func<ContextMenuFunction>? getFunction;

        public string ToolTip => getTooltip?.Invoke() ?? tooltip;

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

using System.Collections;

namespace Kr.UI;

/// <summary>One part of the ring around an object of the world. A finger may slide onto it and choose it by letting go.</summary>
public sealed class KrUIContextMenuButton : KrBehaviour
{
    public KrUIContextMenu contextMenu = null!;
    public KrUIButtonRouting buttonContextAction = null!;
    public string tooltip = "";

    private RingSlice slice = null!;

    public KrUIContextMenu.ContextMenuParam ButtonIndex { get; private set; }

    public bool IsSelectedViaController { get; private set; }

    /// <summary>By keys, or because the mouse rests on it.</summary>
    public bool IsChosen => slice.IsChosen;

    /// <summary>Something is offered here, even if it can't be done now.</summary>
    public bool HasEntry { get; private set; }

    /// <summary>A lesson or hint asks for it.</summary>
    public bool IsWanted { get => slice.IsWanted; private set => slice.IsWanted = value; }

    public static KrUIContextMenuButton Build(Kit kit, Area ring, KrUIContextMenu menu, int index)
    {
        RingSlice slice = kit.Place($"Item {index}", ring).Add<RingSlice>(s =>
        {
            s.Place = index;
            s.Color = Palette.DarkGlass;
        });
        KrUIContextMenuButton made = slice.Object.Add<KrUIContextMenuButton>(b =>
        {
            b.contextMenu = menu;
            b.slice = slice;
        });
        made.buttonContextAction = slice.Object.Add<KrUIButtonRouting>(button =>
        {
            button.selectEvents = KrUIButtonRouting.PointerEvents.Enter;
            button.onPointerEnterSound = KrUISoundId.CONTEXT_MENU_HOVER;
            button.Navigation = Navigation.None;
            button.aniControl = slice.Object.Add<KrUIAnimationControl>(c =>
            {
                c.pingPongDuration = Motion.Highlight;
                c.colorAnimations =
                    [new KrUIAnimationColor { graphic = slice, highlightColor = Palette.Yellow, disabledColor = Palette.DarkGlass }];
            });
        });
        made.Init(index);
        return made;
    }

    private void Init(int index)
    {
        ButtonIndex = (KrUIContextMenu.ContextMenuParam)(1 << index);
        buttonContextAction.onPointerUp.Add(_ => { if (buttonContextAction.HasFunctionality) contextMenu.CloseMenu(); });
        buttonContextAction.onPointerEnter.Add(_ =>
        {
            contextMenu.DeselectAllButtons(); // what the keys have chosen
            EnableTooltip(true);
        });
        buttonContextAction.onPointerExit.Add(_ => { if (!contextMenu.AnySelected()) EnableTooltip(false); });
    }

    /// <summary>Shows an entry; its text is found once for each opening.</summary>
    public void Setup(KrUIContextMenu.KrUIContextMenuItem item)
    {
        buttonContextAction.onClick.Clear();
        IsSelectedViaController = false;
        KrUIContextMenu.ContextMenuState state = item.itemEnabled
            ? contextMenu.CheckContextMenuItemState(item)
            : KrUIContextMenu.ContextMenuState.Disabled;
        SetEnabled(state != KrUIContextMenu.ContextMenuState.Disabled, visible: true);
        IsWanted = state == KrUIContextMenu.ContextMenuState.Highlighted;
        if (IsWanted)
        {
            buttonContextAction.onClick += () => contextMenu.ExecuteContextMenuItem(item);
            SetHighlighted();
        }
        if (state != KrUIContextMenu.ContextMenuState.Disabled) buttonContextAction.onClick += item.callback;
        tooltip = item.Description;
        slice.Icon = KrUIManager.GetIcon(item.spriteName);
    }

    /// <summary>Offers nothing any more. A machine may be sold before the next menu opens: nothing here may keep it in memory.</summary>
    public void Clear()
    {
        SetEnabled(false, visible: false);
        buttonContextAction.onClick = new(); // the old one may still be on its way
    }

    /// <summary>An entry that cannot be used still tells what it is.</summary>
    public void SetEnabled(bool enabled, bool visible)
    {
        buttonContextAction.SetEnabled(enabled, keepNavigation: visible);
        slice.IsFaint = !enabled;
        slice.IsChosen = false;
        HasEntry = visible;
        IsWanted = false;
        if (!visible) slice.Icon = null;
    }

    public void SetHighlighted() => buttonContextAction.aniControl!.StartPingPong();

    public void EnableTooltip(bool enable)
    {
        slice.IsChosen = enable && buttonContextAction.HasFunctionality;
        if (enable) contextMenu.ShowTooltip(tooltip);
        else contextMenu.ShowName();
    }

    public void SetSelected(bool value)
    {
        if (!buttonContextAction.HasFunctionality)
        {
            if (value && HasEntry) contextMenu.ShowTooltip(tooltip); // it may say why it cannot be used
            else if (value) contextMenu.ShowName();
            return;
        }
        if (value == IsSelectedViaController && value == IsChosen) return;
        IsSelectedViaController = value;
        EnableTooltip(value);
    }

    public bool ExecuteEventIfSelected()
    {
        if (!IsSelectedViaController) return false;
        KrUIManager.Instance.StartRoutine(Execute(buttonContextAction.onClick));
        return true;
    }

    /// <summary>The menu closes first, as after a press.</summary>
    private IEnumerator Execute(Signal chosen)
    {
        yield return null;
        IsSelectedViaController = false;
        chosen.Invoke();
    }
}

namespace Kr.UI;

public enum KrUIVerticalAlignment { Top = 0, Center = 1, Bottom = 2 }

/// <summary>A banner with an instruction, which stays until it is closed or replaced.</summary>
public sealed class KrUIOverlayWindow : KrUIWindow<KrUIOverlayWindow.KrUIOverlayWindowData>
{
    /// <summary>All banners share an id, so that each takes the place of the one before.</summary>
    public sealed class KrUIOverlayWindowData : KrUIWindowData
    {
        public string messageText;
        public KrUIVerticalAlignment vAlign;
        public Action? actionClose;

        /// <summary>It explains a menu or the map. Others would only lie on top of what the player reads there.</summary>
        public bool belongsToMenu;

        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_MESSAGE;

        public KrUIOverlayWindowData(string messageText, KrUIVerticalAlignment vAlign = KrUIVerticalAlignment.Top)
        {
            this.messageText = messageText;
            this.vAlign = vAlign;
            windowID = 5;
        }
    }

    private NoticePlate plate = null!;

    public override bool HoldsUpOthers => false;

    public override bool CountsAsOpen => false;

    protected override bool MayShow(KrUIOverlayWindowData data) =>
        data.belongsToMenu || !KrAdministration.MenuActive && !KrAdministration.MapActive;

    internal override void Build()
    {
        plate = NoticePlate.Build(AddContent(), new(0.5f, 1), up: -180, Palette.Blue);
        groupContent.Add<CanvasGroup>(g => g.BlocksPointer = false);
        FadeContent(Motion.Hud);
    }

    protected override void OpenWindow(KrUIOverlayWindowData data)
    {
        switch (data.vAlign)
        {
            case KrUIVerticalAlignment.Top: SetPlace(new(0.5f, 1), -180); break;
            case KrUIVerticalAlignment.Center: SetPlace(new(0.5f, 0.5f), 0); break;
            case KrUIVerticalAlignment.Bottom: SetPlace(new(0.5f, 0), 128); break;
        }
        plate.Fill(data.messageText);
        actionOnDeactivate = data.actionClose;
        aniControl.StartAnimation(KrUIAnimation.State.Default, instant: false);
    }

    private void SetPlace(Vector2 anchor, float up)
    {
        UiRect place = plate.UiRect;
        place.Pin(anchor, anchor, new(0, up), place.Size);
    }

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, DeactivateWindow, instant: false);

    /// <summary>A banner that is still waiting is dropped, too.</summary>
    public override void Close(bool requeue)
    {
        if (!IsOpen && !requeue) ClearQueue();
        base.Close(requeue);
    }
}

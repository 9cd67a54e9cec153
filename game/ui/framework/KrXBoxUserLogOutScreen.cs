namespace Kr.UI;

/// <summary>Asks what to do when a console's player has signed out in the middle of a game. Its port fills this in.</summary>
[Unused]
public sealed class KrXBoxUserLogOutScreen : KrBehaviour
{
    public CanvasGroup? canvasGroup;
    public KrUIButton? buttonRestart, buttonKeepPlaying, buttonSignIn;

    public override void Init() { }

    public override void OnUpdate() { }

    public void Open(int userId, Action? callback) { }

    public void Close() { }

    public void SignInCallback(bool success, int userId) { }

    public void OnButtonRestartEvent() { }

    public void OnButtonKeepPlayingEvent() { }

    public void OnButtonSignInEvent() { }
}

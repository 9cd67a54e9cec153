namespace Kr;

/// <summary>Opens the player's own mail program with a prepared mail.</summary>
public sealed class KrSendMail : KrBehaviour
{
    public enum MailStatus { Failed = 0, Sent = 1, Saved = 2, Cancelled = 3 }

    /// <summary>Told what became of the mail, by a mail program that tells it.</summary>
    internal static Action<MailStatus>? Waiting { get; set; }

    /// <summary>With an account of its own the game needs no mail program.</summary>
    public static bool CanSendMail()
    {
        bool canSend = !KrBugReporter.HasAccount;
        Log.Info($"[KrSendMail]: Can send mail: {canSend}");
        return canSend;
    }

    /// <summary>A link to a mail program carries no attachment: the player adds it.</summary>
    public static void SendMail(string title, string message, string recipent, byte[]? attachmentByteArray, string mimeType,
        string attachmentFileNameWithExtn, Action<MailStatus>? callback)
    {
        bool isOpen = Desktop.Open($"mailto:{recipent}?subject={Escape(title)}&body={Escape(message)}");
        callback?.Invoke(isOpen ? MailStatus.Sent : MailStatus.Failed);
    }

    /// <summary>The answer of a mail program that tells what became of the mail.</summary>
    [Unused]
    public void OnMailStateReceived(string state)
    {
        Log.Info($"[KrSendMail]: Mail State is: {state}");
        Action<MailStatus>? told = Waiting;
        Waiting = null;
        if (told is not null && Enum.TryParse(state, out MailStatus status)) told(status);
        Object.Destroy();
    }

    private static string Escape(string text) => Uri.EscapeDataString(text);
}

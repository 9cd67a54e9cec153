using System.Collections;
using System.ComponentModel;
using System.Globalization;
using MailKit.Net.Smtp;
using MailKit.Security;
using MimeKit;

namespace Kr;

/// <summary>A file that goes with a mail.</summary>
public sealed record MailAttachment(string Name, string ContentType, byte[] Data);

// Mails by the account in the services' settings. Its password never leaves this file, and travels only over an encrypted line.
public static partial class KrBugReporter
{
    private const int UsualPort = 25, EncryptedPort = 465;

    private static volatile bool isMailOnItsWay;

    public static bool mailSending => isMailOnItsWay;

    /// <summary>How the last mail ended. Null while nothing is known.</summary>
    public static AsyncCompletedEventArgs? mailEventArgs { get; private set; }

    internal static bool HasAccount => Setting("server").Length > 0;

    /// <summary>Sends a mail to whoever reads the players' reports.</summary>
    /// <param name="useSSL">Changes nothing: the account says how it is reached.</param>
    /// <param name="callback">Told on the main thread whether the mail was taken.</param>
    public static void SendMail(
        string subject, string body, bool useSSL, Action<bool>? callback, IReadOnlyList<MailAttachment>? attachments = null) =>
        SendMail("feedback", subject, body, callback, attachments ?? []);

    /// <param name="recipient">The name of the setting with the address.</param>
    internal static void SendMail(
        string recipient, string subject, string body, Action<bool>? callback, IReadOnlyList<MailAttachment> attachments)
    {
        if (mailSending)
        {
            callback?.Invoke(false);
            return;
        }
        isMailOnItsWay = true;
        mailEventArgs = null;
        ServiceRoutines.Start(WaitForMail(callback));
        Task.Run(() => Deliver(recipient, subject, body, attachments));
    }

    public static IEnumerator WaitForMail(Action<bool>? callback)
    {
        while (mailSending) yield return null;
        AsyncCompletedEventArgs? result = mailEventArgs;
        bool hasArrived = result is { Cancelled: false, Error: null };
        if (result is { Cancelled: true }) Log.Info("[KrBugReporter]: Mail send canceled,");
        else if (result?.Error is { } error) Log.Warning($"[KrBugReporter]: Error while sending mail: {error.Message}");
        callback?.Invoke(hasArrived);
        if (hasArrived) Log.Info("[KrBugReporter]: Mail send successfully");
        mailEventArgs = null;
    }

    private static void Deliver(string recipient, string subject, string body, IReadOnlyList<MailAttachment> attachments)
    {
        Exception? error = null;
        bool isCancelled = false;
        try { Deliver(Compose(recipient, subject, body, attachments)); }
        catch (OperationCanceledException) { isCancelled = true; }
        catch (Exception e) { error = e; }
        mailEventArgs = new AsyncCompletedEventArgs(error, isCancelled, null);
        isMailOnItsWay = false; // last: the main thread reads the result as soon as it sees this
    }

    private static void Deliver(MimeMessage mail)
    {
        string server = Setting("server");
        int port = int.TryParse(Setting("port"), CultureInfo.InvariantCulture, out int number) ? number : UsualPort;
        using var client = new SmtpClient();
        client.Connect(server, port, SecurityOf(server, port));
        string user = Setting("user");
        if (user.Length > 0) client.Authenticate(user, Setting("password"));
        client.Send(mail);
        client.Disconnect(quit: true);
    }

    /// <summary>Only a server on this computer may be talked to in the clear.</summary>
    private static SecureSocketOptions SecurityOf(string server, int port)
    {
        if (server is "localhost" or "127.0.0.1" or "::1") return SecureSocketOptions.StartTlsWhenAvailable;
        return port == EncryptedPort ? SecureSocketOptions.SslOnConnect : SecureSocketOptions.StartTls;
    }

    private static MimeMessage Compose(string recipient, string subject, string body, IReadOnlyList<MailAttachment> attachments)
    {
        var mail = new MimeMessage { Subject = subject };
        mail.From.Add(new MailboxAddress("Error Reporting", Setting("address")));
        mail.To.Add(MailboxAddress.Parse(Setting(recipient)));
        var parts = new BodyBuilder { TextBody = body };
        foreach (MailAttachment file in attachments) parts.Attachments.Add(file.Name, file.Data, ContentType.Parse(file.ContentType));
        mail.Body = parts.ToMessageBody();
        return mail;
    }

    private static string Setting(string key) => ServiceSettings.Get("mail", key);
}

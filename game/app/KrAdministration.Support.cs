using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// Short questions to the makers' servers, and what the support team grants for a code.
public partial class KrAdministration
{
    private const float SuccessSeconds = 2, FailureSeconds = 4;

    /// <summary>There is a support server that redeems codes.</summary>
    public static bool CanRedeemCodes => ServiceSettings.IsSafe(refundBaseUrl);

    private static string refundBaseUrl => ServiceSettings.Get("support", "refund");

    /// <summary>Fetches a short text. Whatever goes wrong, the callback runs once, then with an empty text.</summary>
    public static IEnumerator GetStringFromServer(string url, Action<string>? callback)
    {
        string text = "";
        if (ServiceSettings.IsSafe(url))
        {
            WebCall call = Web.Get(url);
            yield return call;
            text = call.Answer!.Text;
            if (!call.Answer.IsGood) Log.Warning("String From Server Error: " + call.Answer.Error);
        }
        else Log.Warning("Can't get string from server. Error: the address is not safe.");
        callback?.Invoke(text);
    }

    /// <summary>Redeems a code for the company that is played. The player hears how it went.</summary>
    /// <param name="paid">Runs when the company has got something.</param>
    public void RefundByTan(string tan, Action? paid = null)
    {
        if (!ServiceCode.IsWhole(tan)) return;
        KrProfile profile = KrProfileManager.ActiveProfile;
        CheckRefundTan(tan, (record, isReachable) =>
        {
            if (KrProfileManager.ActiveSlot == KrProfileSlot.Undefined || KrProfileManager.ActiveProfile != profile)
                Log.Warning("A support code was answered when its company had been left.");
            else if (!isReachable) KrUIWindowController.ShowMessageWindow(KrText.support_unreachable, FailureSeconds);
            else if (record is null || !ServiceCode.IsSame(tan, record.tan))
                KrUIWindowController.ShowMessageWindow(KrText.support_unknownCode, FailureSeconds);
            else if (record.redeemed != 0) KrUIWindowController.ShowMessageWindow(KrText.support_redeemed, FailureSeconds);
            else
            {
                Pay(profile, record);
                KrUIWindowController.ShowMessageWindow(KrText.tanTransactionSuccessful, SuccessSeconds);
                paid?.Invoke();
            }
        });
    }

    /// <summary>Asks the server what a code is worth; null for a code that it does not know.</summary>
    private static void CheckRefundTan(string tan, Action<RefundJson?, bool> answer) =>
        Web.Post(refundBaseUrl, "&tan=" + tan, reply =>
        {
            if (!reply.IsGood) Log.Warning("The support code could not be redeemed: " + reply.Error);
            RefundJson? record = reply.IsGood ? RefundJson.Parse(reply.Text) : null;
            answer(record?.IsSet() == true ? record : null, reply.IsGood);
        });

    private void Pay(KrProfile profile, RefundJson record)
    {
        if (record.money > 0) profile.Book(TransactionItem.InAppPurchase, record.money);
        if (record.experience > 0) profile.AdjustPlayerExperience(record.experience);
        if (record.money > 0 || record.experience > 0) SaveProfile(requestCloudSync: true, immediately: false);
    }
}

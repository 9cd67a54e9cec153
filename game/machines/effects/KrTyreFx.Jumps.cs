using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

// A machine that flies far and lands on its wheels earns something.
public sealed partial class KrTyreFx
{
    private const float LeastJump = 25;
    private const int StuntMessage = -78;

    private bool inAir;
    private Vector3 jumpStartPoint;

    private void FollowJump(bool allInAir)
    {
        if (machine.IsInTransportMode) inAir = false;
        else if (!inAir)
        {
            if (allInAir)
            {
                inAir = true;
                jumpStartPoint = machine.GetPosition();
            }
        }
        else if (vehicle!.localImpactVelocity != Vector3.Zero) inAir = false;
        else if (!allInAir) Land(KrUtil.Distance2d(jumpStartPoint, machine.GetPosition()));
    }

    private void Land(float distance)
    {
        inAir = false;
        KrAchievementManager.SetAchievementValue(KrAchievements.StuntBonus, distance);
        if (distance < LeastJump) return;
        int amount = (int)distance + 100;
        string money = KrUIHelper.GetMoneyString(amount, KrUIHelper.KrColorFormat.Positive, unsigned: true, showCurrencySymbol: true);
        KrUIWindowController.ShowMessageWindow(string.Format(KrText.stuntBonus.Translate(), money), 3, StuntMessage, true);
        KrProfileManager.ActiveProfile.Book(TransactionItem.Achievement, amount);
    }
}

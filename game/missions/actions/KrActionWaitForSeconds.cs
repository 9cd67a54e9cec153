/*
 * Ends at once, as the waiting lies in the inherited postDelay, which InfoText writes alike in
 * every language.
 */
using System.Collections;
using System.Globalization;

namespace Kr.Mission;

/// <summary>Only lets time pass: its delay.</summary>
public sealed class KrActionWaitForSeconds : KrMissionAction
{
    public override string InfoText => postDelay.ToString(CultureInfo.InvariantCulture);

    public override IEnumerator DoAction()
    {
        yield break;
    }
}

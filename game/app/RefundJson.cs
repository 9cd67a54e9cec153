using Kr.JSON;

namespace Kr;

/// <summary>What the support team grants for a code.</summary>
public sealed class RefundJson
{
    private const int NoRecord = -999;

    public int id = NoRecord;
    public int tan;
    public int money;
    public int experience;

    /// <summary>Not 0 when the code was used already.</summary>
    public int redeemed;

    /// <summary>Null for a text that is no such answer.</summary>
    public static RefundJson? Parse(string text)
    {
        try
        {
            JSONObject json = JSONUtilities.Parse(text);
            return new RefundJson
            {
                id = Read("id", NoRecord), tan = Read("tan", 0), money = Read("money", 0), experience = Read("experience", 0),
                redeemed = Read("redeemed", 0),
            };

            int Read(string key, int missing) => json.ContainsKey(key) ? json[key].AsInt() : missing;
        }
        catch (Exception e)
        {
            Log.Warning("The support server's answer can't be read: " + e.Message);
            return null;
        }
    }

    public bool IsSet() => id != NoRecord;

    public override string ToString() => $"ID: {id} || Tan: {tan} || Money: {money} || Experience: {experience} || Redeemed: {redeemed}";
}

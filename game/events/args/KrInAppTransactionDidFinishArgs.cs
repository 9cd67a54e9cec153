/*
 * Gives the outcome of a purchase by product identifier, with an error text and a separate
 * verification code beside the success flag.
 */
namespace Kr.Events;

public sealed class KrInAppTransactionDidFinishArgs(string productIdentifier, bool success, string error,
    int verificationError) : KrEventArgs
{
    [KrEventParameter(0)] public string productIdentifier = productIdentifier;
    [KrEventParameter(1)] public bool success = success;
    [KrEventParameter(2)] public string error = error;
    [KrEventParameter(3)] public int verificationError = verificationError;
}

using System.Security.Cryptography;
using System.Text;

namespace Backend.Access;

static class SecretText
{
    /// <summary>Takes as long for a near miss as for any other, so that nobody can feel his way to a secret.</summary>
    public static bool IsSame(string given, string right) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(given), Encoding.UTF8.GetBytes(right));
}

/*
 * Compares a certificate's public key, as hexadecimal text, with the listed keys. Accepted
 * certificates are remembered whole, so a renewed one with the same key is read once more.
 */
using System.Security.Cryptography.X509Certificates;
using Corvelle.Engine;

namespace Corvelle;

/// <summary>Accepts only certificates whose public key is listed in the build's settings. Requests don't use this check.</summary>
internal sealed class CertificatePinningHandler
{
    private readonly HashSet<string> _validatedCertificates = [];

    public static CertificatePinningHandler Instance => Services.Get<CertificatePinningHandler>();

    public bool ValidateCertificate(byte[] certificateData)
    {
        string certificate = Convert.ToHexString(certificateData);
        if (_validatedCertificates.Contains(certificate))
            return true;
        // Throws if the bytes can't be read as a certificate.
        using var read = X509CertificateLoader.LoadCertificate(certificateData);
        string key = Convert.ToHexString(read.PublicKey.EncodedKeyValue.RawData);
        // Add returns true here, as the set was just found not to contain the certificate.
        // Rejected ones are checked and logged again each time.
        if (ConfigSettings.Settings.PUB_KEYS.Contains(key, StringComparer.OrdinalIgnoreCase))
            return _validatedCertificates.Add(certificate);
        Log.Error($"Certificate Validation failed for public key : {key}");
        return false;
    }
}
